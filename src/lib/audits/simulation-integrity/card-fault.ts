import { looksLikeCardCode } from '@/lib/deck-parser'
import type { ExaminedCard } from './deck-cards'
import type { missingFields } from './required-fields'

export type CardFault =
  | 'unreadable-code'
  | 'rewritten-code'
  | 'unknown-everywhere'
  | 'only-outside'
  | 'complete-outside'
  | 'incomplete-everywhere'

/**
 * Returns why a card failed an audit's check of its fields. Each audit has its own names for these faults.
 */
export function findFault(
  { rawCode, code, row, outside }: ExaminedCard,
  check: typeof missingFields,
): CardFault {
  if (rawCode !== code) return looksLikeCardCode(code) ? 'rewritten-code' : 'unreadable-code'
  if (!row) return outside ? 'only-outside' : 'unknown-everywhere'
  return outside && check(outside).length === 0 ? 'complete-outside' : 'incomplete-everywhere'
}
