/*
 * Formats a gain in pesos, colored by its sign, either alone or after the cost.
 */
import { php, signedPhp } from '@/lib/collector/portfolio/figures'

export const ADD_COST_HINT = 'Add cost basis to unlock gain/loss tracking.'

type GainProps = { gainPhp: number | null; gainPct?: number | null }

export function Gain({ gainPhp, gainPct }: GainProps) {
  // Null means that the gain is unknown and gives a dash. A gain of 0 is known, and counts as
  // good.
  if (gainPhp === null) return <span className="text-ink-faint">—</span>
  return (
    <span className={gainPhp >= 0 ? 'text-good' : 'text-bad'}>
      {signedPhp(gainPhp)}
      {gainPct != null && ` (${gainPct.toFixed(1)}%)`}
    </span>
  )
}

/** The cost and the gain. Hidden while no cost is known. */
export function CostAndGain({ costPhp, ...gain }: GainProps & { costPhp: number }) {
  // Without a cost, there is nothing to compare with.
  if (costPhp <= 0) return null
  return (
    <p className="text-ink-soft text-md tabular-nums">
      Cost: {php(costPhp)} · Gain: <Gain {...gain} />
    </p>
  )
}
