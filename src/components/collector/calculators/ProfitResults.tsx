/*
 * Presents a calculated profit in three parts: a banner with a verdict, a grid of figures and a
 * table of costs. Each takes the same Profit object and holds no state, so what they show changes
 * together with the calculator's inputs. The verdict follows the status that came with the
 * calculation, while the colours of the figures follow the sign of the net profit.
 */
import { MinusIcon, TrendingDownIcon, TrendingUpIcon } from 'lucide-react'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { FigureTile } from '@/components/ui/figure-tile'
import { Notice } from '@/components/ui/notice'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { cn } from '@/lib/base/cn'
import { formatPercent, formatPHP, type Profit } from '@/lib/collector/calculators/profit'
import { ResultGrid } from './ResultGrid'

/**
 * Has to cover each status a profit can have, because the banner reads its entry without a
 * fallback. A low margin keeps the rising arrow of a profit, and differs by its tone and label.
 */
const BANNERS = {
  idle: { label: 'Awaiting Inputs', icon: MinusIcon, tone: 'neutral' },
  profit: { label: 'Profitable', icon: TrendingUpIcon, tone: 'good' },
  low: { label: 'Low Margin', icon: TrendingUpIcon, tone: 'warn' },
  even: { label: 'Break Even', icon: MinusIcon, tone: 'neutral' },
  loss: { label: 'Losing Money', icon: TrendingDownIcon, tone: 'bad' },
} as const

export function StatusBanner({ profit: { status, netProfit } }: { profit: Profit }) {
  const { label, icon, tone } = BANNERS[status]
  // All the sentences are built on each render and one is picked by status. The loss is negated,
  // because the sentence already says that it is one: a net profit of -250 reads as a loss of 250.
  const sentences = {
    idle: 'Enter a purchase cost and selling price to estimate profit.',
    profit: `Estimated net profit ${formatPHP(netProfit)}.`,
    low: 'Profit is positive but margin is under 10%.',
    even: "You won't make or lose money at this price.",
    loss: `Estimated loss of ${formatPHP(-netProfit)}.`,
  }
  return (
    // The minimum height fits the longest text, so that the fields don't move while the user types.
    <Notice tone={tone} icon={icon} className="max-sm:min-h-20">
      <div role="status">
        <p className="font-semibold">{label}</p>
        <p>{sentences[status]}</p>
      </div>
    </Notice>
  )
}

export function ProfitResults({ profit }: { profit: Profit }) {
  // A net profit of exactly 0 gets neither colour. ROI and margin take their colour from the net
  // profit too, so the three can't contradict each other. The net profit tile also checks the
  // status, and stays plain while inputs are awaited.
  const colour = cn(profit.netProfit > 0 && 'text-good', profit.netProfit < 0 && 'text-bad')
  return (
    <Section title="Estimated Results">
      <ResultGrid>
        <FigureTile
          label="Net Profit"
          value={formatPHP(profit.netProfit)}
          className={cn(profit.status !== 'idle' && colour)}
        />
        <FigureTile label="ROI" value={formatPercent(profit.roi)} className={colour} />
        <FigureTile label="Profit Margin" value={formatPercent(profit.marginPct)} className={colour} />
        <FigureTile
          label="Break-even Price"
          value={formatPHP(profit.breakEven)}
          className="text-gold-light"
        />
        <FigureTile label="Total Cost Basis" value={formatPHP(profit.totalCostBasis)} />
        <FigureTile label="Total Fees / Costs" value={formatPHP(profit.totalFees)} />
      </ResultGrid>
    </Section>
  )
}

/**
 * The classes on the list draw a line above its last child, so the total must remain the last row.
 * It comes from totalFees and isn't added up here. Cost names serve as React keys and therefore
 * have to be unique. The calculator leaves this section out when there are no costs.
 */
export function CostBreakdown({ profit }: { profit: Profit }) {
  return (
    <Section title="Cost Breakdown">
      <Panel>
        <DefinitionList className="tabular-nums *:last:border-line *:last:border-t *:last:pt-2">
          {profit.costs.map(({ name, amount }) => (
            <Definition key={name} term={name}>
              {formatPHP(amount)}
            </Definition>
          ))}
          <Definition term="Total">{formatPHP(profit.totalFees)}</Definition>
        </DefinitionList>
      </Panel>
    </Section>
  )
}
