/*
 * Draws how the price of a print has moved: changes over four periods, a chart with its extremes,
 * and a status with its confidence. The changes, extremes and status arrive computed and are
 * merely formatted here. The chart is the exception: it filters the history in the browser by a
 * range the user picks. That range is the one piece of state, and it affects neither the changes
 * nor the extremes.
 */
import { MinusIcon, TrendingDownIcon, TrendingUpIcon } from 'lucide-react'
import { useState } from 'react'
import { ListEnd } from '@/components/catalogue/card-database/HubList'
import { PriceNote } from '@/components/catalogue/card-database/PriceNote'
import { Badge } from '@/components/ui/badge'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { LineChart } from '@/components/ui/line-chart'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { cn } from '@/lib/base/cn'
import { dateFormat, formatDay } from '@/lib/base/format-date'
import { DAY } from '@/lib/base/time-units'
import { formatJpy } from '@/lib/catalogue/cards/external-price'
import type { PriceIntelligence } from '@/lib/catalogue/price-pages/price-intelligence.server'
import { fmtPct, yenAxis } from '@/lib/catalogue/price-pages/price-page'

/** "June 2026" */
const formatMonth = dateFormat({ month: 'long', year: 'numeric' })

/**
 * `as const` keeps the tones as literal types, which a badge with a fixed set of tones can accept.
 * A new confidence level needs an entry here.
 */
const CONFIDENCE_TONES = { high: 'good', medium: 'info', low: 'neutral' } as const

export function PriceTrend({ print }: { print: PriceIntelligence }) {
  const { action, status, confidence } = print
  return (
    <>
      <Section title="Price Action">
        <FigureGrid className="sm:grid-cols-4">
          <Change label="24H" change={action.h24} />
          <Change label="7D" change={action.d7} />
          <Change label="30D" change={action.d30} />
          <Change label="90D" change={action.d90} />
        </FigureGrid>
      </Section>
      <Section title="Price History">
        <HistoryChart history={print.history} />
        <FigureGrid className="mt-2">
          <Extreme label="All-Time High" point={print.ath} className="text-good" />
          <Extreme label="All-Time Low" point={print.atl} className="text-bad" />
        </FigureGrid>
      </Section>
      <Section title="Holvane Price Status">
        <Panel className="grid gap-2">
          <p className="flex items-center justify-between gap-3 font-display font-semibold text-lg">
            {status.label}
            <Badge tone={CONFIDENCE_TONES[confidence]} className="font-sans uppercase">
              {confidence} confidence
            </Badge>
          </p>
          <p className="border-line border-b pb-2.5 text-ink-soft text-md">{status.description}</p>
          <PriceNote>Informational only. Not financial advice.</PriceNote>
        </Panel>
      </Section>
    </>
  )
}

/**
 * The keys are the tones that fmtPct returns, so the two must change together. Colour doesn't
 * carry the direction alone, as each tone has its own icon.
 */
const TONES = {
  up: { icon: TrendingUpIcon, color: 'text-good' },
  down: { icon: TrendingDownIcon, color: 'text-bad' },
  flat: { icon: MinusIcon, color: 'text-ink-soft' },
}

function Change({ label, change }: { label: string; change: number | null }) {
  const { text, tone } = fmtPct(change)
  // Without a tone there is no look either, and the tile shows the text from fmtPct with no icon
  // or colour.
  const look = tone && TONES[tone]
  const value = (
    <span className={cn('flex items-center gap-1.5', look?.color)}>
      {look && <look.icon aria-hidden className="size-4 shrink-0" />}
      {text}
    </span>
  )
  return <FigureTile label={label} value={value} />
}

/**
 * A missing point gives a dash for the price and no month below it.
 */
function Extreme({
  label,
  point,
  className,
}: {
  label: string
  point: PriceIntelligence['ath']
  className: string
}) {
  return (
    <FigureTile
      label={label}
      value={<span className={className}>{formatJpy(point?.price) ?? '—'}</span>}
      sub={point && formatMonth(point.at)}
    />
  )
}

/**
 * Lengths in days. Infinity moves the cut-off to -Infinity, so ALL needs no special case. An
 * unreadable date parses to NaN, which fails the comparison, so such a snapshot is dropped even
 * there.
 */
const RANGES = { '7D': 7, '30D': 30, '90D': 90, ALL: Infinity }

function HistoryChart({ history }: Pick<PriceIntelligence, 'history'>) {
  // Holds the number of days, not the label. The chips find the selected one by comparing lengths,
  // so two ranges of the same length would both look selected.
  const [days, setDays] = useState(RANGES['30D'])
  // Taken anew on each render, so the window moves with the clock. A snapshot exactly at the
  // cut-off is kept.
  const cutOff = Date.now() - days * DAY
  const points = history
    .filter(({ captured_at }) => Date.parse(captured_at) >= cutOff)
    .map(({ captured_at, price_yen }) => ({
      label: formatDay(captured_at),
      value: price_yen,
    }))
  // Compares objects, not prices. With a single point, first and last are the same object, and the
  // message replaces the chart. Two points at 500 yen are different objects, so a flat line is
  // drawn. The points keep the order of the history, so the "From … to …" summary relies on it
  // being oldest first.
  const [first, last] = [points[0], points.at(-1)]
  return (
    <Panel className="grid grid-cols-1 gap-3">
      <ChipRow wrap aria-label="Range">
        {Object.entries(RANGES).map(([label, length]) => (
          <Chip key={label} selected={length === days} onClick={() => setDays(length)}>
            {label}
          </Chip>
        ))}
      </ChipRow>
      {first && last && first !== last ? (
        <LineChart
          name="Price"
          points={points}
          formatTick={yenAxis(points.map(({ value }) => value))}
          formatValue={(price) => formatJpy(price)!}
          summary={`From ${formatJpy(first.value)} on ${first.label} to ${formatJpy(last.value)} on ${last.label}.`}
        />
      ) : (
        <ListEnd>Not enough history yet — snapshots accumulate after each sync.</ListEnd>
      )}
    </Panel>
  )
}
