/*
 * Shows a member's reputation as a titled panel of figures, with an extra collapsible strip in the
 * chat variant. `TrustProfileBlock` runs both queries and hands the results down, so the panel and
 * the strip agree. In chat both are rendered, and CSS chooses between them: the strip below the
 * `md` breakpoint, the panel from there up. Missing stats don't hide the block.
 */
import { useQuery } from '@tanstack/react-query'
import {
  CalendarIcon,
  ChevronDownIcon,
  CircleCheckIcon,
  ClockIcon,
  MessageCircleIcon,
  PackageIcon,
  ShieldCheckIcon,
  StarIcon,
} from 'lucide-react'
import { useId, useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import { formatMemberSince } from '@/lib/sellers/short-times'
import { type TrustStats, trustIndicatorsQuery, trustStatsQuery } from '@/lib/sellers/trust/trust-queries'
import { formatRate, formatWait } from '@/lib/sellers/trust/trust-texts'

type TrustProfileBlockProps = {
  userId: string
  /** On a phone, "chat" is a single line that can be expanded. */
  variant?: 'default' | 'compact' | 'chat'
  className?: string
}

/**
 * What the block hands to the strip. `stats` is undefined until it has loaded and can also be
 * null, so the code that reads it must handle both.
 */
type Trust = { stats: TrustStats | null | undefined; isMeetupVerified: boolean }

const TITLE = 'Trust & Reputation'

/** The six figures that help to judge a member before a deal. */
export function TrustProfileBlock({ userId, variant = 'default', className }: TrustProfileBlockProps) {
  const { data: stats } = useQuery(trustStatsQuery(userId))
  // Defaults to no indicators, so the Meetup Verified badge appears only once the query has
  // returned its key.
  const { data: indicators = [] } = useQuery(trustIndicatorsQuery(userId))
  const trust = { stats, isMeetupVerified: indicators.includes('meetup_verified') }
  // Only chat may hide the panel on a phone, since the other variants have no strip to take its
  // place.
  const isChat = variant === 'chat'
  return (
    <section aria-label={TITLE} className={className}>
      {isChat && <ChatStrip {...trust} />}
      <Panel className={cn(isChat && 'max-md:hidden')}>
        <div className="mb-3 flex min-h-5 flex-wrap items-center justify-between gap-x-2 gap-y-1">
          <h2 className="font-sans text-ink-soft text-xs uppercase tracking-wider">{TITLE}</h2>
          {trust.isMeetupVerified && (
            <Badge tone="gold">
              <ShieldCheckIcon aria-hidden />
              Meetup Verified
            </Badge>
          )}
        </div>
        <Figures stats={stats} isCompact={variant === 'compact'} />
      </Panel>
    </section>
  )
}

function Figures({ stats, isCompact = false }: Pick<Trust, 'stats'> & { isCompact?: boolean }) {
  // There are six entries with or without stats, so the grid keeps its shape when they arrive.
  // `??` lets a real 0 show as 0, while missing stats show a dash. The review entry tests for a
  // truthy count instead, so 0 reviews reads "No reviews".
  const figures = [
    {
      icon: CalendarIcon,
      label: 'Member since',
      value: stats ? formatMemberSince(stats.account_age_days) : '—',
    },
    { icon: CircleCheckIcon, label: 'Successful deals', value: stats?.verified_deals ?? '—' },
    { icon: PackageIcon, label: 'Listings sold', value: stats?.verified_sales_count ?? '—' },
    stats?.reviews_count
      ? {
          icon: StarIcon,
          label: 'Review score',
          value: `${stats.avg_rating.toFixed(1)}★`,
          sub: `${stats.reviews_count} verified`,
        }
      : { icon: StarIcon, label: 'Review score', value: 'No reviews' },
    { icon: MessageCircleIcon, label: 'Response rate', value: formatRate(stats?.response_rate) },
    { icon: ClockIcon, label: 'Avg response', value: formatWait(stats?.avg_response_minutes) },
  ]
  return (
    <FigureGrid
      className={cn(
        'gap-y-3',
        // On wide screens, the compact variant is in a narrow column beside the photos, where icons would
        // leave too little room for long words.
        isCompact ? 'grid-cols-3 md:[&_svg]:hidden' : 'sm:grid-cols-3',
      )}
    >
      {figures.map((figure) => (
        <FigureTile key={figure.label} bare {...figure} />
      ))}
    </FigureGrid>
  )
}

/**
 * The phone form of the block, collapsed at first: a button with the summary, and the full figures
 * beneath it.
 */
function ChatStrip(trust: Trust) {
  const [isOpen, setIsOpen] = useState(false)
  // Gives each strip its own id, so `aria-controls` points at the right figures even with several
  // strips on a page.
  const figuresId = useId()
  // The figures stay mounted while collapsed, because the height animates between the grid rows
  // `0fr` and `1fr`. `invisible` is needed as well: zero height alone would still leave the
  // content to screen readers.
  return (
    <Panel className="p-0 md:hidden">
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={figuresId}
        onClick={() => setIsOpen(!isOpen)}
        className="flex min-h-11 w-full items-center justify-between gap-3 rounded-md px-3.5 text-xs"
      >
        <Summary {...trust} />
        <span className="flex shrink-0 items-center gap-1 font-semibold text-gold">
          {isOpen ? 'Hide' : 'Details'}
          <ChevronDownIcon
            aria-hidden
            className={cn('size-4 transition-[rotate] duration-300', isOpen && 'rotate-180')}
          />
        </span>
      </button>
      <div
        id={figuresId}
        className={cn(
          'grid transition-[grid-template-rows,opacity,visibility] duration-300',
          isOpen ? 'grid-rows-[1fr]' : 'invisible grid-rows-[0fr] opacity-0',
        )}
      >
        <div className="overflow-hidden">
          <div className="px-3.5 pb-3.5">
            <Figures stats={trust.stats} />
          </div>
        </div>
      </div>
    </Panel>
  )
}

/**
 * Builds the strip's single line, such as "Meetup Verified · 4.8 · 12 Sales". With nothing to
 * report it shows the block's title, so the button always has text.
 */
function Summary({ stats, isMeetupVerified }: Trust) {
  const sales = stats?.verified_sales_count ?? 0
  // A part that doesn't apply has a falsy `text` and is filtered out before the separators are
  // placed. With one sale, no reviews and no verification, the line is just "1 Sale", without a
  // leading dot.
  const parts = [
    { Icon: ShieldCheckIcon, text: isMeetupVerified && 'Meetup Verified' },
    { Icon: StarIcon, text: stats?.reviews_count ? stats.avg_rating.toFixed(1) : false },
    { text: sales > 0 && `${sales} ${sales === 1 ? 'Sale' : 'Sales'}` },
  ].filter(({ text }) => text)
  return (
    <span className="truncate font-medium text-ink-soft">
      {parts.length === 0 && TITLE}
      {parts.map(({ Icon, text }, place) => (
        <span key={String(text)}>
          {place > 0 && ' · '}
          {Icon && <Icon aria-hidden className="mr-1 inline size-3.5 align-[-0.2em] text-gold" />}
          {text}
        </span>
      ))}
    </span>
  )
}
