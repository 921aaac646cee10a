import { formatTimeSince } from '@/lib/base/relative-time'
import type { ThreadDeal } from '@/lib/deals/lifecycle/deal-queries'
import { labelOfEvent, listEventDetails } from '@/lib/deals/lifecycle/deal-states'

export function DealTimeline({ events }: { events: ThreadDeal['deal_events'] }) {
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
