/*
 * Shows recent market events as a list of links, newest data coming from a query and live changes.
 * useActivityRows supplies raw rows, buildActivity turns them into items, and ActivityRow draws
 * each one with the look its kind has in KINDS. LiveChanges draws nothing and only listens for new
 * rows, once the feed is on screen.
 */
import { Link } from '@tanstack/react-router'
import {
  ActivityIcon,
  ChevronRightIcon,
  ClockIcon,
  FlameIcon,
  GavelIcon,
  HandIcon,
  type LucideIcon,
  SparklesIcon,
  ZapIcon,
} from 'lucide-react'
import { LazyMount } from '@/components/ui/lazy-mount'
import { Section } from '@/components/ui/section'
import { Skeleton } from '@/components/ui/skeleton'
import { cn } from '@/lib/base/cn'
import { formatTimeSince } from '@/lib/base/relative-time'
import { type ActivityItem, buildActivity } from '@/lib/discovery/activity/activity-items'
import { useActivityRows } from '@/lib/discovery/activity/activity-queries'
import { useLiveMarket } from '@/lib/discovery/activity/use-live-market'
import { FeedRows, feedRowClass, LiveDot, QuietMarket } from './FeedRows'

/**
 * Typed by the kind of ActivityItem, so a new kind doesn't compile until it has a label, icon and
 * color here.
 */
const KINDS: Record<ActivityItem['kind'], { label: string; icon: LucideIcon; tone: string }> = {
  started: { label: 'Auction started', icon: GavelIcon, tone: 'text-gold' },
  listing: { label: 'New listing', icon: SparklesIcon, tone: 'text-gold' },
  sale: { label: 'Sold', icon: FlameIcon, tone: 'text-good' },
  ending: { label: 'Ending soon', icon: ClockIcon, tone: 'text-warn' },
  bid: { label: 'New bid', icon: ZapIcon, tone: 'text-gold' },
  lf: { label: 'New LF', icon: HandIcon, tone: 'text-info' },
}

/**
 * The latest activity in the marketplace. Without a `limit`, it shows up to 30 rows in a box that scrolls.
 */
export function LiveActivityFeed({ limit, showViewAll = false }: { limit?: number; showViewAll?: boolean }) {
  const { rows, isLoading } = useActivityRows()
  // Read once per render and used both to build the items and to work out their ages, so all rows
  // refer to the same moment.
  const now = Date.now()
  const items = buildActivity(rows, now, limit)

  // The skeleton heights match the finished feed to avoid a jump. With a limit, 81 is five rows of
  // 14 plus the 11 of the link row, so another number of rows needs another height; without one,
  // 105 is the maximum of the scrolling box. The section is relative because the overlay at the
  // end stretches over it, which makes LazyMount react to the feed's own area. The overlay ignores
  // the pointer, or it would block the links.
  return (
    <Section
      className="relative mt-7"
      title={
        <span className="flex items-center gap-2.5">
          <LiveDot />
          Live Market Activity
        </span>
      }
      action={
        <span className="flex items-center gap-1 text-2xs uppercase max-[23rem]:hidden">
          <ActivityIcon aria-hidden className="size-3.5" />
          updates every 30s
        </span>
      }
    >
      {isLoading ? (
        <Skeleton className={cn('rounded-md', limit ? 'h-81' : 'h-105')} />
      ) : items.length === 0 ? (
        <QuietMarket />
      ) : (
        <FeedRows className={cn(!limit && 'relative max-h-105 overflow-y-auto')}>
          {items.map((item) => (
            <ActivityRow key={item.key} item={item} now={now} />
          ))}
          {showViewAll && (
            <li>
              <Link
                to="/activity"
                className={cn(feedRowClass, 'h-11 justify-center gap-0 font-semibold text-gold text-sm')}
              >
                View all activity
                <ChevronRightIcon aria-hidden className="size-4" />
              </Link>
            </li>
          )}
        </FeedRows>
      )}
      {/* Only loads the large module for live changes once the feed is visible, not when it is near. */}
      <div className="pointer-events-none absolute inset-0 grid">
        <LazyMount rootMargin="0px" placeholder={null}>
          <LiveChanges />
        </LazyMount>
      </div>
    </Section>
  )
}

/**
 * A component of its own because a hook can't be called conditionally: the listening starts when
 * LazyMount mounts this and not before. Only inserts are named, so a changed or deleted bid or LF
 * post is not asked for here.
 */
function LiveChanges() {
  useLiveMarket('live-activity-feed', 'activity', [
    { table: 'bids', event: 'INSERT' },
    { table: 'lf_posts', event: 'INSERT' },
  ])
  return null
}

function ActivityRow({ item, now }: { item: ActivityItem; now: number }) {
  // Tone sets the text color of the circle, and bg-current takes its faint background from the
  // same color, so one class covers both.
  const { label, icon: Icon, tone } = KINDS[item.kind]
  // The time must be a valid date, since toISOString throws on an invalid one. Only a final " ago"
  // is cut, to save width: "5m ago" becomes "5m". If formatTimeSince gives nothing, the age stays
  // empty.
  const age = formatTimeSince(new Date(item.time).toISOString(), now)?.replace(/ ago$/, '')
  return (
    <li className="h-14 animate-feed-in motion-reduce:animate-none">
      <Link {...item.link} className={cn(feedRowClass, 'relative h-full')}>
        <span className={cn('grid size-8 shrink-0 place-items-center rounded-full bg-current/13', tone)}>
          <Icon aria-hidden className="size-4" />
        </span>
        {/* Two lines on phones, where one would cut off every amount. The first includes the age. */}
        <span className="flex min-w-0 flex-1 flex-col text-sm sm:flex-row sm:gap-1.5 sm:text-md">
          <b className="shrink-0 font-semibold">{label}</b>{' '}
          <span className="flex min-w-0 gap-1 text-ink-soft">
            <span className="truncate">"{item.title}"</span>{' '}
            {item.amount && <span className="shrink-0 text-ink tabular-nums">· {item.amount}</span>}
          </span>
        </span>
        <span className="top-2.5 right-3.5 shrink-0 text-ink-faint text-xs tabular-nums max-sm:absolute">
          {age}
        </span>
      </Link>
    </li>
  )
}
