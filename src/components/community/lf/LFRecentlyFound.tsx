/*
 * Fetches up to a given number of found posts and lays them out as tiles in a strip, whose heading
 * links to the board's found section. StripShell is told whether the posts are loading or empty
 * and gets the skeleton.
 */
import { useQuery } from '@tanstack/react-query'
import { CircleCheckIcon } from 'lucide-react'
import { StripShell } from '@/components/discovery/related/StripShell'
import { Badge } from '@/components/ui/badge'
import { recentlyFoundQuery } from '@/lib/community/lf/lf-list-queries'
import { LFStripTile, lfStripSkeleton } from './LFStripTile'

/** Posts whose card was found, as proof that the board works. Hidden if there are none. */
export function LFRecentlyFound({ limit = 8 }: { limit?: number }) {
  // The list is [] both while loading and when nothing was found, so isPending is passed on
  // separately to tell the two apart.
  const { data: posts = [], isPending } = useQuery(recentlyFoundQuery(limit))
  return (
    <StripShell
      title="Recently Found"
      icon={CircleCheckIcon}
      href={{ to: '/lf', search: { section: 'found' } }}
      loading={isPending}
      empty={posts.length === 0}
      skeleton={lfStripSkeleton}
    >
      {posts.map((post) => (
        <LFStripTile
          key={post.id}
          post={post}
          time={post.updated_at}
          badges={<Badge tone="good">Found</Badge>}
        />
      ))}
    </StripShell>
  )
}
