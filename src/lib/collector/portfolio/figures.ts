import { sumOf } from '@/lib/base/sum-of'
import { formatWholePhp } from '@/lib/catalogue/cards/external-price'

/** Formats whole pesos; a loss is "₱-250". */
export const php = (amount: number | null | undefined) => (amount == null ? '—' : formatWholePhp(amount))

export const signedPhp = (gain: number) => `${gain >= 0 ? '+' : ''}${formatWholePhp(gain)}`

export const signedPercent = (percent: number) => `${percent >= 0 ? '+' : ''}${percent.toFixed(1)}%`

export type Direction = 'up' | 'down' | 'flat'

/** Formats a change in per cent. Less than half a per cent counts as flat. */
export function pctFmt(percent: number | null): { text: string; direction: Direction } {
  if (percent === null) return { text: '—', direction: 'flat' }
  const direction = Math.abs(percent) < 0.5 ? 'flat' : percent > 0 ? 'up' : 'down'
  return { text: signedPercent(percent), direction }
}

/** Rounds halves up, even those that binary fractions put just below: 1.005 becomes 1.01. */
export const roundToCents = (amount: number) => Math.round(Number((amount * 100).toPrecision(15))) / 100

/**
 * Returns the gain of the holdings with both a cost and a price: a card without a cost would count as pure
 * profit, one without a price as pure loss.
 */
export function totalGain(holdings: readonly { totalCostPhp: number | null; gainPhp: number | null }[]) {
  const known = holdings.filter((holding) => holding.gainPhp !== null)
  const costPhp = sumOf(known, (holding) => holding.totalCostPhp)
  if (costPhp <= 0) return { gainPhp: null, gainPct: null }
  const gainPhp = sumOf(known, (holding) => holding.gainPhp)
  return { gainPhp, gainPct: (gainPhp / costPhp) * 100 }
}
