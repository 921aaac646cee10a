/*
 * Lays out events as a grid of cards, or shows an empty state if there are none. Signed-in users
 * get a report button under each card, which asks for a reason and sends it with the event's id
 * and their own. Each button has its own mutation, so one report doesn't make the others busy.
 */
import { CalendarDaysIcon, FlagIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useSaveRow } from '@/lib/backend/use-save-row'
import { type CommunityEvent, reportEvent } from '@/lib/community/events/event-queries'
import { EventCard } from './EventCard'

/**
 * The region only words the empty state and filters nothing: "all" gives "No upcoming events
 * yet.", another value is named in the sentence.
 */
export function EventList({ events, region }: { events: readonly CommunityEvent[]; region: string }) {
  const { user } = useAuth()
  if (events.length === 0) {
    return (
      <EmptyState
        icon={CalendarDaysIcon}
        title={`No upcoming events${region === 'all' ? '' : ` in ${region}`} yet.`}
      >
        Be the first verified organizer to post one.
      </EmptyState>
    )
  }
  return (
    <ul className={`grid grid-cols-1 gap-x-3 sm:grid-cols-2 ${user ? 'gap-y-1' : 'gap-y-3'}`}>
      {events.map((event) => (
        <li key={event.id} className="grid grid-cols-1 grid-rows-[1fr_auto]">
          <EventCard event={event} />
          {user && <ReportButton eventId={event.id} reporterId={user.id} />}
        </li>
      ))}
    </ul>
  )
}

function ReportButton({ eventId, reporterId }: { eventId: string; reporterId: string }) {
  const report = useSaveRow({
    mutationFn: (reason: string, row) =>
      reportEvent(row, { event_id: eventId, reporter_id: reporterId, reason }),
    success: 'Report submitted',
  })

  function ask() {
    // After a failed report the prompt opens with the reason last sent, so it needn't be typed
    // again.
    const reason = window.prompt('Reason for reporting this event:', report.isError ? report.variables : '')
    // Cancelling yields null and confirming an empty prompt yields an empty string; neither sends
    // a report.
    if (reason) report.mutate(reason)
  }

  return (
    <Button
      variant="quiet"
      size="sm"
      busy={report.isPending}
      onClick={ask}
      className="h-8 justify-self-end font-medium text-ink-faint text-xs"
    >
      <FlagIcon aria-hidden />
      Report
    </Button>
  )
}
