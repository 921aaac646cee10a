import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { LineChart } from '@/components/ui/line-chart'
import { formatDay } from '@/lib/base/format-date'
import { php, totalGain } from '@/lib/collector/portfolio/figures'
import type { PortfolioSummary, ValuePoint } from '@/lib/collector/portfolio/summary'
import { Block } from '../Block'
import { BadgeRow } from '../CardSummary'
import { CostAndGain } from '../Gain'
import { ChangeChip } from './badges'

const RANGE_DAYS = { '1D': 1, '7D': 7, '30D': 30, '90D': 90, ALL: Infinity }
export type ChartRange = keyof typeof RANGE_DAYS
const RANGES = Object.keys(RANGE_DAYS) as ChartRange[]

const NO_CHART = 'Chart will appear after more price history.'

type ValueCardProps = {
  summary: PortfolioSummary
  hasHistory: boolean
  range: ChartRange
  onRangeChange: (range: ChartRange) => void
  compact?: boolean
}

export function ValueCard({ summary, hasHistory, range, onRangeChange, compact }: ValueCardProps) {
  const { totals, valueSeries } = summary
  return (
    <Block title="One Piece Portfolio Value">
      <p className="price text-3xl">{php(totals.currentPhp)}</p>
      <BadgeRow>
        <ChangeChip label="7D" pct={totals.pct7d} />
        <ChangeChip label="30D" pct={totals.pct30d} />
        <ChangeChip label="90D" pct={totals.pct90d} />
      </BadgeRow>
      <CostAndGain costPhp={totals.costBasisPhp} {...totalGain(summary.holdings)} />
      {hasHistory && (
        <ChipRow wrap aria-label="Chart range">
          {RANGES.map((one) => (
            <Chip key={one} selected={one === range} onClick={() => onRangeChange(one)}>
              {one}
            </Chip>
          ))}
        </ChipRow>
      )}
      {/* The series has one point per day, up to today. */}
      <ValueChart series={hasHistory ? valueSeries.slice(-RANGE_DAYS[range]) : []} compact={compact} />
    </Block>
  )
}

function ValueChart({ series, compact }: { series: ValuePoint[]; compact?: boolean }) {
  const points = series.map(({ at, valuePhp }) => ({
    label: formatDay(at),
    value: valuePhp,
  }))
  const [first, ...later] = points
  const last = later.at(-1)
  if (first && last) {
    const values = points.map((point) => point.value)
    // If rounded to thousands, all labels of a flat chart would be the same.
    const spansThousands = Math.max(...values) - Math.min(...values) >= 4000
    return (
      <LineChart
        name="Value"
        points={points}
        formatTick={spansThousands ? (value) => `₱${(value / 1000).toFixed(0)}k` : php}
        formatValue={php}
        summary={`From ${php(first.value)} on ${first.label} to ${php(last.value)} on ${last.label}.`}
      />
    )
  }
  if (compact) return <p className="text-ink-soft text-sm">{NO_CHART}</p>
  return (
    <div className="rounded-md border border-line border-dashed p-5 text-center text-sm">
      <p className="font-semibold">{NO_CHART}</p>
      <p className="text-ink-soft">
        The chart appears once at least two daily snapshots have been captured for your holdings.
      </p>
    </div>
  )
}
