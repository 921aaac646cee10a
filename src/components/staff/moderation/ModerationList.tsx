import { useQuery } from '@tanstack/react-query'
import { ClipboardCheckIcon } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import {
  LIST_LIMIT,
  listingsToModerateQuery,
  type ModeratedListing,
  type ModerationTab,
} from '@/lib/staff/moderation/moderation-queries'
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
  if (listings.length === 0) return <EmptyState icon={ClipboardCheckIcon} title="Nothing to review." />
  return (
    <>
      <Cards listings={listings} tab={tab} />
      {listings.length === LIST_LIMIT && (
        <p className="mt-4 text-center text-ink-faint text-sm">These are the newest {LIST_LIMIT}.</p>
      )}
    </>
  )
}

/** A decision often takes its card off the list. The next one then takes over the keyboard's focus. */
function Cards({ listings, tab }: { listings: ModeratedListing[]; tab: ModerationTab }) {
  const list = useRef<HTMLUListElement>(null)
  const place = useRef(0)
  // biome-ignore lint/correctness/useExhaustiveDependencies: looks whenever the list has changed
  useEffect(() => {
    const cards = list.current?.querySelectorAll('li')
    const isLost = place.current > 0 && document.activeElement === document.body
    if (isLost && cards) cards[Math.min(place.current, cards.length) - 1]?.focus({ preventScroll: true })
  }, [listings])
  return (
    <ul ref={list} className="grid gap-3">
      {listings.map((listing, index) => (
        <li
          key={listing.id}
          tabIndex={-1}
          onFocus={() => {
            place.current = index + 1
          }}
          className="min-w-0 rounded-md"
        >
          <ModerationCard listing={listing} tab={tab} />
        </li>
      ))}
    </ul>
  )
}
