/*
 * Presents the verdict on a trade, with its confidence, the totals of each side, bars that compare
 * them, and how many items have a price. Nothing is stored here: the figures are derived from the
 * two sides on each render by the valuation functions. The coverage and both totals feed the
 * verdict, and the verdict's key picks the colour shared by the message and the bars.
 */
import { Badge } from '@/components/ui/badge'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Section } from '@/components/ui/section'
import { cn } from '@/lib/base/cn'
import { pluralize } from '@/lib/base/pluralize'
import type { TradeSide } from '@/lib/collector/trade/trade-item'
import {
  coverage,
  fmtPhp,
  gapText,
  midpoint,
  outlook,
  rangeText,
  sideTotal,
} from '@/lib/collector/trade/valuation'

const CONFIDENCE_TONES = { High: 'good', Medium: 'warn', Low: 'bad' } as const
/**
 * These are text colours because the box, the dot and the bars are painted with `bg-current`,
 * which takes the text colour. One class therefore tints them all.
 */
const VERDICT_COLOURS = {
  balanced: 'text-good',
  'favor-you': 'text-info',
  'favor-them': 'text-bad',
  review: 'text-warn',
  insufficient: 'text-ink-soft',
}

type Sides = { your: TradeSide; their: TradeSide }

export function TradeOutlook({ your, their }: Sides) {
  // Computed first because the verdict takes it as an argument. The same counts fill the badges at
  // the bottom, which are hidden when there are no items to count.
  const priced = coverage(your, their)
  const verdict = outlook(sideTotal(your), sideTotal(their), priced)
  const colour = VERDICT_COLOURS[verdict.key]
  return (
    <Section
      title="Trade Outlook"
      className="mt-7"
      action={
        <Badge tone={CONFIDENCE_TONES[verdict.confidence]} title={verdict.confidenceReason}>
          Confidence: {verdict.confidence}
        </Badge>
      }
    >
      <div className="grid grid-cols-1 gap-3">
        <div role="status" className={cn('rounded-md bg-current/10 p-3.5', colour)}>
          <p className="flex items-center gap-1.5 font-semibold text-2xs uppercase tracking-wide">
            <span className="size-2 rounded-full bg-current" />
            Verdict
          </p>
          <p className="font-bold font-display text-xl">{verdict.verdict}</p>
          {verdict.suggestedFrom && <p className="text-ink text-md">{gapText(verdict)} to even out.</p>}
          <p className="text-ink-soft text-sm">{verdict.confidenceReason}</p>
        </div>
        <FigureGrid className="max-sm:grid-cols-1">
          <SideTile side={your} />
          <SideTile side={their} />
        </FigureGrid>
        <ComparisonBars your={your} their={their} colour={colour} />
        {priced.total > 0 && (
          <div className="flex flex-wrap gap-2">
            <Badge tone="good">{`${priced.ref}/${priced.total} auto-priced`}</Badge>
            {priced.man > 0 && <Badge tone="warn">{priced.man} manual</Badge>}
            {priced.none > 0 && <Badge tone="bad">{priced.none} unpriced</Badge>}
          </div>
        )}
      </div>
    </Section>
  )
}

function SideTile({ side }: { side: TradeSide }) {
  // The headline uses the side's full range, while the line below splits it into items and cash.
  // The cash part is left out when it is 0.
  const { low, high, itemLow, itemHigh, cash } = sideTotal(side)
  return (
    <FigureTile
      label={
        <>
          {side.label} <Badge className="normal-case">{pluralize(side.items.length, 'item')}</Badge>
        </>
      }
      value={rangeText(low, high)}
      sub={`Items ${rangeText(itemLow, itemHigh)}${cash > 0 ? ` + ${fmtPhp(cash)} cash` : ''}`}
    />
  )
}

/** Compares the total values of both sides as bars. */
function ComparisonBars({ your, their, colour }: Sides & { colour: string }) {
  // Each side is reduced to the midpoint of its range, since a bar can show only one value.
  const yours = midpoint(sideTotal(your))
  const theirs = midpoint(sideTotal(their))
  // The larger side fills its half and the other is scaled to it: 3000 against 1500 gives 100% and
  // 50%. The 1 keeps two empty sides from dividing by zero, so both bars get 0%.
  const widthOf = (value: number) => ({ width: `${(value / Math.max(yours, theirs, 1)) * 100}%` })
  // Hidden from screen readers, as the tiles above already give the totals as text. The left bar
  // is pushed to the right by `ml-auto`, so both grow outwards from the middle.
  return (
    <div aria-hidden className={cn('grid grid-cols-2 gap-1', colour)}>
      <span className="text-ink-faint text-xs">{your.label}</span>
      <span className="text-end text-ink-faint text-xs">{their.label}</span>
      <div className="rounded-l-full bg-ink/8">
        <div className="ml-auto h-2 rounded-l-full bg-current" style={widthOf(yours)} />
      </div>
      <div className="rounded-r-full bg-ink/8">
        <div className="h-2 rounded-r-full bg-current" style={widthOf(theirs)} />
      </div>
    </div>
  )
}
