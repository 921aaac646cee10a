import { useQuery } from '@tanstack/react-query'
import { LayersIcon } from 'lucide-react'
import { HRow } from '@/components/discovery/home/HRow'
import { type Relation, relatedListingsQuery } from '@/lib/discovery/related/related-queries'

export function RelatedListingsStrip({
  title = 'Related listings',
  ...relation
}: Relation & { title?: string }) {
  const { data, isLoading } = useQuery(relatedListingsQuery(relation))
  const search = { game: relation.game ?? undefined, category: relation.category ?? undefined }
  return (
    <HRow title={title} icon={LayersIcon} items={data} loading={isLoading} href={{ to: '/browse', search }} />
  )
}
