import type { Tables } from '@/lib/backend/database-types'

export const AlertTypes = [
  'new_ath',
  'new_atl',
  'above_target',
  'below_target',
  'daily_move',
  'weekly_move',
] as const

export type AlertType = (typeof AlertTypes)[number]
export type AlertCurrency = 'PHP' | 'JPY'
export type AlertRule = Tables<'card_price_alerts'>

/** The period of each price move, and the percentage that triggers an alert unless the rule has its own. */
export const MOVES = {
  daily_move: { days: 1, percent: 10 },
  weekly_move: { days: 7, percent: 20 },
} as const

export const CURRENCY_SIGNS: Record<AlertCurrency, string> = { PHP: '₱', JPY: '¥' }

export type VariantColumns = Pick<AlertRule, 'card_code' | 'rarity_section' | 'variant_index'>

/** Returns a key such as "OP01-001|SR|1". */
export const variantKey = (code: string, section: string, index: number) => `${code}|${section}|${index}`

export const variantKeyOf = (row: VariantColumns) =>
  variantKey(row.card_code, row.rarity_section, row.variant_index)

/** Returns "SR", or "SR #2" for the second tile of that section. */
export const nameSection = (section: string, index: number) => (index > 1 ? `${section} #${index}` : section)
