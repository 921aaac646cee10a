import { type CardMeta, getBasePower, getCombatFlags, hasKeyword, metaField } from '@/lib/dozad-keywords'

/**
 * Returns the field as a number, or 0 if it isn't one, so that scores can add it up. The `metaNum` in
 * `dozad-keywords.ts` returns `null` instead.
 */
export function metaNum(meta: CardMeta, key: string): number {
  const field = metaField(meta, key)
  if (typeof field === 'number' && Number.isFinite(field)) return field
  return Number.parseInt(String(field), 10) || 0
}

export function metaStr(meta: CardMeta, key: string): string {
  const field = metaField(meta, key)
  return typeof field === 'string' ? field : ''
}

export function cardCostOf(meta: CardMeta): number {
  return Math.max(0, metaNum(meta, 'cost'))
}

export function basePowerOf(meta: CardMeta): number {
  return getBasePower(meta) ?? 0
}

export function effectText(meta: CardMeta): string {
  return metaStr(meta, 'effect')
}

export function hasText(meta: CardMeta, test: RegExp): boolean {
  return test.test(effectText(meta))
}

export function isBlocker(meta: CardMeta): boolean {
  return hasKeyword(meta, 'Blocker')
}

/** Whether the card has [Rush] or [Rush: Character]. */
export function isRush(meta: CardMeta): boolean {
  return getCombatFlags(meta).canAttackCharactersOnPlay
}

export function isEvent(meta: CardMeta): boolean {
  return /event/i.test(metaStr(meta, 'type'))
}
