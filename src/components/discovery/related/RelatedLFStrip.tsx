import { useQuery } from '@tanstack/react-query'
import { SearchIcon } from 'lucide-react'
import { LFCard } from '@/components/community/lf/LFCard'
import { Skeleton } from '@/components/ui/skeleton'
import { type Relation, relatedLfQuery } from '@/lib/discovery/related/related-queries'
import { StripShell, StripTile } from './StripShell'

export function RelatedLFStrip(relation: Omit<Relation, 'setName'>) {
  const { data: posts = [], isLoading } = useQuery(relatedLfQuery(relation))
  return (
    <StripShell
      title="Similar LF requests"
      icon={SearchIcon}
      href={{ to: '/lf', search: { game: relation.game ?? undefined } }}
      loading={isLoading}
      empty={posts.length === 0}
      skeleton={<Skeleton className="h-40 w-82 rounded-md" />}
    >
      {posts.map((post) => (
        <StripTile key={post.id} className="w-82 max-w-[86vw]">
          <LFCard lf={post} compact />
        </StripTile>
      ))}
    </StripShell>
  )
}
