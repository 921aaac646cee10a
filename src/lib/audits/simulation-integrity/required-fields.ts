export type CombatField = 'power' | 'cost' | 'type' | 'color' | 'counter'

type CombatFields = Partial<Record<Exclude<CombatField, 'type'>, unknown>> & { type?: string | null }

export function requiredFields(type: string | null | undefined): CombatField[] {
  const text = type?.toLowerCase() ?? ''
  if (text.includes('leader')) return ['power', 'type', 'color']
  if (!text.includes('character') && /event|stage/.test(text)) return ['cost', 'type', 'color']
  return ['power', 'cost', 'type', 'color']
}

/** Returns the required fields that have no value. A power of 0 is a value. */
export function missingFields(card: CombatFields | null | undefined, type = card?.type): CombatField[] {
  if (!card) return ['power', 'cost', 'type', 'color', 'counter']
  return requiredFields(type).filter((field) => card[field] === null || card[field] === undefined)
}

/**
 * Like `missingFields`, but a Leader's or Character's power of 0 counts as missing, too. This also reports
 * the Characters that are printed with 0.
 */
export function fieldsMissing(card: CombatFields | null | undefined, type = card?.type): CombatField[] {
  const isPowerless =
    typeof card?.power === 'number' && card.power <= 0 && /leader|character/i.test(type ?? '')
  return missingFields(isPowerless ? { ...card, power: null } : card, type)
}
