/*
 * Builds the small figures of the portfolio's intelligence boxes. `Indicator` is the common tile,
 * and the other components turn raw amounts and counts into its value, color and explanatory text.
 */
import type { ReactNode } from 'react'
import { FigureTile } from '@/components/ui/figure-tile'
import { gradeConcentration, shareOf } from '@/lib/collector/portfolio/intelligence'
import { ADD_COST_HINT } from './Gain'

/**
 * `valueClass` colors only the value, not the label or the small text.
 */
type IndicatorProps = { label: string; value: ReactNode; sub?: ReactNode; valueClass?: string }

/**
 * One of several figures in a box. Its small text wraps instead of being cut off, since phones have no
 * tooltips.
 */
export function Indicator({ label, value, sub, valueClass }: IndicatorProps) {
  // Only a string can serve as the tooltip, so a number or an element gets none.
  const text = (
    <span className={valueClass} title={typeof value === 'string' ? value : undefined}>
      {value}
    </span>
  )
  return <FigureTile bare className="*:whitespace-normal" label={label} value={text} sub={sub} />
}

/**
 * The keys are the grades that `gradeConcentration` returns. A medium grade keeps the default
 * color.
 */
const CONCENTRATIONS = {
  high: { value: 'High', valueClass: 'text-warn' },
  medium: { value: 'Moderate' },
  low: { value: 'Normal', valueClass: 'text-good' },
}

type ConcentrationProps = { topPhp: number; wholePhp: number; wholeName: 'value' | 'total' }

export function ConcentrationIndicator({ topPhp, wholePhp, wholeName }: ConcentrationProps) {
  // The share is used as a percentage: 40.4 reads "Top item 40% of total". At 0 the small text is
  // left out, but the grade is still shown.
  const share = shareOf(topPhp, wholePhp)
  return (
    <Indicator
      label="Concentration"
      sub={share > 0 && `Top item ${share.toFixed(0)}% of ${wholeName}`}
      {...CONCENTRATIONS[gradeConcentration(share)]}
    />
  )
}

/** Counts of missing and doubtful data, which make the other figures less certain. */
export function GapIndicators({ withoutCost, anomalies }: { withoutCost: number; anomalies: number }) {
  return (
    <>
      <Indicator label="Missing cost basis" value={withoutCost} sub={withoutCost > 0 && ADD_COST_HINT} />
      <Indicator
        label="Source anomalies"
        value={anomalies}
        sub={anomalies > 0 && 'Verify external reference before pricing.'}
        valueClass={anomalies > 0 ? 'text-warn' : undefined}
      />
    </>
  )
}
