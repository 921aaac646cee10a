import { useQuery } from '@tanstack/react-query'
import { QueryError } from '@/components/ui/query-error'
import { formatTimeSince } from '@/lib/base/relative-time'
import { dealEventsQuery } from '@/lib/deals/lifecycle/deal-queries'
import { labelOfEvent, listEventDetails } from '@/lib/deals/lifecycle/deal-states'

export function DealTimeline({ dealId }: { dealId: string }) {
  const { data: events, isLoadingError, refetch } = useQuery(dealEventsQuery(dealId))
  if (isLoadingError) return <QueryError compact onRetry={refetch} replacesRouteContent={false} />
  if (!events) return <p className="text-ink-faint text-sm">Loading…</p>
  if (events.length === 0) return <p className="text-ink-faint text-sm">No activity yet.</p>
  return (
    <ol aria-label="Timeline" className="ml-2 grid grid-cols-1 gap-1.5 border-line border-l">
      {events.map(({ id, event_type, meta, created_at }) => (
        <li key={id} className="relative pl-4">
          <span className="absolute top-1.5 -left-1 size-1.75 rounded-full bg-ink-faint" />
          <p className="font-medium text-sm">{labelOfEvent(event_type)}</p>
          <p className="text-ink-faint text-xs">
            {[formatTimeSince(created_at, Date.now()), ...listEventDetails(meta)].join(' · ')}
          </p>
        </li>
      ))}
    </ol>
  )
}
