/*
 * Holds the wording and number formats for grading upside lists, so that titles, figures and card
 * lines read the same wherever they are used.
 */
import { formatWholePhp } from '@/lib/catalogue/cards/external-price'
import type { GradingUpsideResult } from './upside-result'
import type { UpsideCategory } from './upside-settings'

export const NO_RATE_MESSAGE = 'No USD→PHP FX rate available'

export const CATEGORY_NAMES: Record<UpsideCategory, string> = { premium: 'Premium', hidden: 'Hidden' }

/**
 * Wraps a formatter so that null, NaN and infinite values show a dash instead of reaching it.
 */
const orDash = (format: (value: number) => string) => (value: number | null) =>
  value !== null && Number.isFinite(value) ? format(value) : '—'

export const php = orDash(formatWholePhp)
export const pct = orDash((percent) => `${percent.toFixed(1)}%`)
export const times = orDash((multiplier) => `${multiplier.toFixed(2)}×`)

/**
 * Names at most ten: 12 premium results give "Top 10 Premium Upside". A count of 0 is filtered
 * out, which leaves "Top Premium Upside".
 */
export function dynamicTitle(category: UpsideCategory, count: number): string {
  return ['Top', Math.min(count, 10), CATEGORY_NAMES[category], 'Upside'].filter(Boolean).join(' ')
}

export const premiumLabel = (count: number) =>
  count > 0 ? `Top ${Math.min(count, 10)} Premium Pokémon` : 'Premium Pokémon'

export const nameOf = (result: GradingUpsideResult) => result.card_name ?? result.scrydex_card_id

/**
 * Leaves out a missing number or rarity, as in "Base · #4 · Rare"; rarity appears only if
 * `hasRarity` is set.
 */
export function originOf(result: GradingUpsideResult, hasRarity = false): string {
  const details = [result.card_number && `#${result.card_number}`, hasRarity && result.rarity]
  return [result.expansion_name ?? '', ...details.filter(Boolean)].join(' · ')
}
