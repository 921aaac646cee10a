import { groupBy } from '@/lib/base/group-by'
import { DAY } from '@/lib/base/time-units'
import { deriveCardKey } from '@/lib/catalogue/cards/card-keys'
import type { PublicSale } from './public-sales'
import { averagePrice } from './sale-statistics'

type Sale = Pick<
  PublicSale,
  | 'title'
  | 'game'
  | 'language'
  | 'set_name'
  | 'card_number'
  | 'card_id'
  | 'print'
  | 'final_price'
  | 'verified_at'
>

const LEAST_SALES = 3
const LEAST_RISE = 5

/**
 * Returns the key by which sales are grouped. It includes the language, because an English box costs more
 * than a Japanese one of the same set.
 */
const printOf = (sale: Sale) => [sale.game, sale.language, sale.card_id, sale.print].join('|')

/**
 * Returns the card whose average price of the last seven days has risen most, compared with its earlier
 * sales. `sales` are sorted newest first.
 */
export function findFastestRising(sales: readonly Sale[], now: number) {
  const isRecent = (sale: Sale) => Date.parse(sale.verified_at ?? '') >= now - 7 * DAY
  // Slabs of an unknown grade can't be compared, and sales of auctions have no card.
  const comparable = sales.filter(({ card_id, print }) => card_id && !print?.endsWith('graded'))
  const rises = [...groupBy(comparable, printOf).values()].flatMap((group) => {
    const key = deriveCardKey(group[0]!)
    const recent = group.filter(isRecent)
    const prior = group.filter((sale) => !isRecent(sale))
    if (key.length < 3 || group.length < LEAST_SALES || !recent[0] || !prior[0]) return []
    const recentAvg = averagePrice(recent)
    const priorAvg = averagePrice(prior)
    if (priorAvg <= 0) return []
    const pct = ((recentAvg - priorAvg) * 100) / priorAvg
    return pct > LEAST_RISE ? { key, pct, latest: recent[0], recentAvg, priorAvg, count: group.length } : []
  })
  return rises.toSorted((a, b) => b.pct - a.pct)[0] ?? null
}
