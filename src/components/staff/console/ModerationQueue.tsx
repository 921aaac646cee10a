/*
 * Shows six tiles of waiting work, each with a count and a button that jumps to the matching tab.
 * Three counts come from the `stats` query handed in by the parent, and three from queries made
 * here. `countOf` reduces each to a number, `loading` or `failed`, and that one value drives both
 * the summary line and the tile's badge and colours. A slow or failed query therefore affects its
 * own tiles and leaves the others usable.
 */
import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import {
  BadgeCheckIcon,
  ClockIcon,
  FlagIcon,
  GavelIcon,
  type LucideIcon,
  ShieldAlertIcon,
  ShieldIcon,
} from 'lucide-react'
import { useId } from 'react'
import { IconTitle } from '@/components/staff/IconTitle'
import { cn } from '@/lib/base/cn'
import { type AdminStats, waitingCountQuery } from '@/lib/staff/console/console-queries'
import { type QueueCount, summarizeQueue } from '@/lib/staff/console/queue-summary'

type ModerationQueueProps = {
  /**
   * The whole query result and not just its data, since `countOf` needs `isError` to tell a failed
   * load from one still running.
   */
  stats: UseQueryResult<AdminStats>
  onJumpTab: (tab: string) => void
  /**
   * Separate from `onJumpTab` because the view to open inside the sales tab has to be passed
   * along.
   */
  onJumpToSales: (view: string) => void
}

type Tile = { label: string; hint: string; icon: LucideIcon; count: QueueCount; onOpen: () => void }

/** The work that waits for staff: a count of each kind, with a button that opens it. */
export function ModerationQueue({ stats, onJumpTab, onJumpToSales }: ModerationQueueProps) {
  const verifications = useQuery(waitingCountQuery('seller-verifications'))
  const breakers = useQuery(waitingCountQuery('breaker-applications'))
  const disputes = useQuery(waitingCountQuery('disputes'))
  const headingId = useId()

  // The labels double as React keys, so they must be unique. The ids given to `onJumpTab` are
  // those of tabs in `admin-tabs`, and have to change with them.
  const tiles: Tile[] = [
    {
      label: 'Verified Applications',
      hint: 'Review identity verification requests.',
      icon: BadgeCheckIcon,
      count: countOf(verifications, verifications.data),
      onOpen: () => onJumpTab('verifications'),
    },
    {
      label: 'Breaker Applications',
      hint: 'Approve, reject, or suspend breakers.',
      icon: BadgeCheckIcon,
      count: countOf(breakers, breakers.data),
      onOpen: () => onJumpTab('breakers'),
    },
    {
      label: 'Pending Listings',
      hint: 'Review newly submitted listings.',
      icon: ClockIcon,
      count: countOf(stats, stats.data?.pending),
      onOpen: () => onJumpTab('pending'),
    },
    {
      label: 'Flagged Listings',
      hint: 'Suspicious or auto-flagged items.',
      icon: FlagIcon,
      count: countOf(stats, stats.data?.flagged),
      onOpen: () => onJumpTab('flagged'),
    },
    {
      label: 'Open Reports',
      hint: 'User-submitted listing reports.',
      icon: ShieldAlertIcon,
      count: countOf(stats, stats.data?.openReports),
      onOpen: () => onJumpTab('reports'),
    },
    {
      label: 'Buyer Disputes',
      hint: 'Buyers who rejected verified sales.',
      icon: GavelIcon,
      count: countOf(disputes, disputes.data),
      onOpen: () => onJumpToSales('disputed'),
    },
  ]

  return (
    <section aria-labelledby={headingId} className="mt-4">
      <div className="mb-3 flex flex-wrap items-center justify-between gap-x-3">
        <h2 id={headingId} className="text-base">
          <IconTitle icon={ShieldIcon}>Moderation Queue</IconTitle>
        </h2>
        <p role="status" className="text-ink-soft text-sm max-[23rem]:w-full">
          {summarizeQueue(tiles.map(({ count }) => count))}
        </p>
      </div>
      <div className="grid grid-cols-2 gap-2.5 sm:grid-cols-3">
        {tiles.map((tile) => (
          <QueueTile key={tile.label} {...tile} />
        ))}
      </div>
    </section>
  )
}

/**
 * A known count wins even when the latest refetch failed, so the earlier number stays on show.
 * `??` lets 0 through as a real count; without data the result is `failed` after an error and
 * `loading` before that.
 */
const countOf = (read: { isError: boolean }, count: number | undefined): QueueCount =>
  count ?? (read.isError ? 'failed' : 'loading')

/**
 * Keyed by the two values of `QueueCount` that are not numbers. `sign` is the visible mark, and
 * `words` is the text that describes the button to screen readers.
 */
const UNKNOWN = {
  loading: { sign: '…', words: 'Counting', className: 'bg-raised text-ink-soft' },
  failed: { sign: '?', words: 'Count unavailable', className: 'bg-bad text-on-bad' },
}

/**
 * A count of 3 gives the warning colours, a badge with 3 and the description `3 waiting`. A count
 * of 0 has neutral colours and no badge, though its hidden text still says `0 waiting`. An unknown
 * count keeps the neutral tile but shows `…` or `?`, so it cannot be mistaken for an empty queue.
 */
function QueueTile({ label, hint, icon: Icon, count, onOpen }: Tile) {
  // Keeps the ids of the count and the hint distinct per tile, so `aria-describedby` points at
  // this tile's own texts.
  const id = useId()
  const isKnown = typeof count === 'number'
  const needsAttention = isKnown && count > 0
  const badge = isKnown
    ? { sign: count, words: `${count} waiting`, className: 'bg-warn text-on-gold' }
    : UNKNOWN[count]
  return (
    <div
      className={cn(
        'relative rounded-md px-2.5 py-2 inset-ring transition-colors duration-150',
        needsAttention
          ? 'bg-warn/8 inset-ring-warn/45 hover:bg-warn/14'
          : 'bg-surface inset-ring-line/50 hover:bg-raised',
      )}
    >
      {/* Only the label is the button's name, but the whole tile is clickable. */}
      <button
        type="button"
        aria-describedby={`${id}-count ${id}-hint`}
        onClick={onOpen}
        className="flex items-start gap-1.5 text-start font-semibold text-sm outline-none after:absolute after:inset-0 after:rounded-md focus-visible:after:outline-2 focus-visible:after:outline-gold focus-visible:after:outline-solid"
      >
        <Icon
          aria-hidden
          className={cn('mt-0.5 size-4 shrink-0', needsAttention ? 'text-warn' : 'text-ink-faint')}
        />
        {label}
      </button>
      <p id={`${id}-hint`} className="mt-0.5 line-clamp-2 text-ink-soft text-xs">
        {hint}
      </p>
      <span id={`${id}-count`} hidden>
        {badge.words}
      </span>
      {count !== 0 && (
        <span
          aria-hidden
          className={cn(
            'pointer-events-none absolute -top-2 -right-1 grid h-5 min-w-5 place-items-center rounded-full px-1.5 font-bold text-2xs tabular-nums',
            badge.className,
          )}
        >
          {badge.sign}
        </span>
      )}
    </div>
  )
}
