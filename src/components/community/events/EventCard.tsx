/*
 * Renders one event as a card that is a single link to the events page, with its date, type, time,
 * title, place and organizer. All data arrives in the event, so the card holds no state and
 * fetches nothing.
 */
import { Link } from '@tanstack/react-router'
import { BadgeCheckIcon, CalendarIcon, MapPinIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import { dateFormat, formatTime } from '@/lib/base/format-date'
import type { CommunityEvent } from '@/lib/community/events/event-queries'
import { EVENT_TYPE_LABEL, isVerifiedOrganizer } from '@/lib/community/events/event-terms'

/**
 * Both formatters are built once when the module loads and shared by all cards. They are separate
 * because month and day stand on different lines, such as "Mar" above "5".
 */
const formatMonth = dateFormat({ month: 'short' })
const formatDayOfMonth = dateFormat({ day: 'numeric' })
const lineClass = 'flex items-center gap-1 text-ink-soft text-xs [&_svg]:size-3.5 [&_svg]:shrink-0'

/**
 * The link carries no event id and leaves the scroll position alone. Clearing aria-current keeps
 * each card from being announced as the current page when the cards are shown on /events itself. A
 * missing city or region is dropped before joining, so no stray comma remains.
 */
export function EventCard({ event, compact = false }: { event: CommunityEvent; compact?: boolean }) {
  // Without a profile the organizer line is omitted. The name falls back from display name to
  // username to "Organizer", and || also passes over an empty string, which ?? would keep.
  const organizer = event.profiles
  return (
    <Panel asChild className={cn('flex gap-3 hover:bg-raised', compact && 'p-2.5')}>
      <Link to="/events" resetScroll={false} activeProps={{ 'aria-current': undefined }}>
        <div className="grid size-14 shrink-0 place-content-center rounded-sm bg-ground text-center">
          <span className="font-semibold text-2xs text-gold uppercase tracking-wider">
            {formatMonth(event.starts_at)}
          </span>
          <span className="price text-xl">{formatDayOfMonth(event.starts_at)}</span>
        </div>
        <div className="grid min-w-0 flex-1 grid-cols-1 content-start gap-1">
          <p className={lineClass}>
            <Badge tone="gold" className="mr-1">
              {EVENT_TYPE_LABEL[event.event_type]}
            </Badge>
            <CalendarIcon aria-hidden />
            {formatTime(event.starts_at)}
          </p>
          <p className="line-clamp-2 font-semibold leading-5">{event.title}</p>
          <p className={lineClass}>
            <MapPinIcon aria-hidden />
            <span className="truncate">{[event.city, event.region].filter(Boolean).join(', ')}</span>
          </p>
          {organizer && (
            <p className={cn(lineClass, 'text-ink-faint')}>
              <span className="truncate">{organizer.display_name || organizer.username || 'Organizer'}</span>
              {isVerifiedOrganizer(organizer) && (
                <BadgeCheckIcon role="img" aria-label="Verified" className="text-good" />
              )}
            </p>
          )}
        </div>
      </Link>
    </Panel>
  )
}
