import { useQuery } from '@tanstack/react-query'
import { ClipboardCheck } from 'lucide-react'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { LIST_LIMIT, listingsToModerateQuery, type ModerationTab } from '@/lib/moderation/moderation-queries'
import { ModerationCard } from './ModerationCard'

export function ModerationList({ tab }: { tab: ModerationTab }) {
  const { data: listings, isPending, refetch } = useQuery(listingsToModerateQuery(tab))
  if (isPending) {
    return (
      <div role="status" aria-label="Loading listings" className="grid gap-3">
        <Skeleton className="h-60 rounded-md" />
        <Skeleton className="h-60 rounded-md" />
      </div>
    )
  }
  if (!listings) return <QueryError onRetry={refetch} />
  if (listings.length === 0) return <EmptyState icon={ClipboardCheck} title="Nothing to review." />
  return (
    <>
      <ul className="grid gap-3">
        {listings.map((listing) => (
          <li key={listing.id} className="min-w-0">
            <ModerationCard listing={listing} tab={tab} />
          </li>
        ))}
      </ul>
      {listings.length === LIST_LIMIT && (
        <p className="mt-4 text-center text-ink-faint text-sm">These are the newest {LIST_LIMIT}.</p>
      )}
    </>
  )
}
