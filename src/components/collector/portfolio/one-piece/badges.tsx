import { InfoIcon, MinusIcon, TrendingDownIcon, TrendingUpIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import { Popover, PopoverContent, PopoverTrigger } from '@/components/ui/popover'
import { pluralize } from '@/lib/base/pluralize'
import { pctFmt } from '@/lib/collector/portfolio/figures'
import type { SummaryHolding } from '@/lib/collector/portfolio/summary'
import type { Liquidity, Trend } from '@/lib/collector/portfolio/variant-market'

const DIRECTIONS = {
  up: { tone: 'good', Icon: TrendingUpIcon },
  down: { tone: 'bad', Icon: TrendingDownIcon },
  flat: { tone: 'neutral', Icon: MinusIcon },
} as const

export function ChangeChip({ label, pct }: { label: string; pct: number | null }) {
  const { text, direction } = pctFmt(pct)
  const { tone, Icon } = DIRECTIONS[direction]
  return (
    <Badge tone={tone} className="tabular-nums">
      <span className="font-medium text-ink-soft">{label}</span>
      <Icon aria-hidden />
      {text}
    </Badge>
  )
}

const LIQUIDITY = {
  high: {
    tone: 'good',
    name: 'High',
    finding: 'Active Holvane listings and recent verified sales detected.',
  },
  medium: { tone: 'warn', name: 'Medium', finding: 'Some Holvane listings or verified sales detected.' },
  low: { tone: 'neutral', name: 'Low', finding: 'Few Holvane listings or verified sales detected.' },
} as const

export function LiquidityBadge({ of: { liquidity, liquidityListings, liquiditySales } }: { of: Liquidity }) {
  return (
    <Badge
      tone={LIQUIDITY[liquidity].tone}
      className="uppercase"
      title={`${liquidityListings} listings · ${liquiditySales} sales (30d)`}
    >
      Liquidity {liquidity}
    </Badge>
  )
}

export function LiquidityInfo({ of: { liquidity, liquidityListings, liquiditySales } }: { of: Liquidity }) {
  const { name, finding } = LIQUIDITY[liquidity]
  return (
    <InfoPopover label="Liquidity details" title={`Liquidity ${name}`}>
      <p>{finding}</p>
      <p>
        Based on {pluralize(liquidityListings, 'active listing')} and{' '}
        {pluralize(liquiditySales, 'verified sale')} in the last 30 days.
      </p>
    </InfoPopover>
  )
}

export function InfoPopover({
  label,
  title,
  children,
}: {
  label: string
  title: string
  children: ReactNode
}) {
  return (
    <Popover>
      <PopoverTrigger
        aria-label={label}
        className="touch-target relative rounded-full text-ink-soft hover:text-ink"
      >
        <InfoIcon aria-hidden className="size-4" />
      </PopoverTrigger>
      <PopoverContent aria-label={title} className="grid w-72 gap-1.5 text-ink-soft text-sm">
        <p className="font-semibold text-ink">{title}</p>
        {children}
      </PopoverContent>
    </Popover>
  )
}

const TREND_TONES = { bullish: 'good', bearish: 'bad', neutral: 'neutral' } as const

export function IntelBadge({ value }: { value: Trend }) {
  return (
    <Badge tone={TREND_TONES[value]} className="uppercase">
      {value}
    </Badge>
  )
}

export function OpportunityBadge({ label, positionPct }: SummaryHolding['opportunity']) {
  return (
    <Badge title={positionPct === null ? undefined : `${positionPct.toFixed(1)}% below ATH`}>{label}</Badge>
  )
}
