/*
 * Judges a single card against a filter and puts a filter into words for the player. The verdict
 * comes from a chain of checks that stops at the first failure, whose reason it returns. Texts are
 * compared trimmed and in lower case, and a missing text counts as empty.
 */
import { capitalize } from '@/lib/base/capitalize'
import type { TargetFilter } from '@/lib/simulator/effect-text/steps'

/** What is known about a card that a step might pick. */
export interface TargetCard {
  name?: string | null
  type?: string | null
  cost?: number | null
  power?: number | null
  /** The card's traits, joined into one string. */
  family?: string | null
  effect?: string | null
}

export interface TargetVerdict {
  ok: boolean
  /** Why the card doesn't qualify, or what the player should check if it does. */
  reason?: string
}

export function targetEligibility(card: TargetCard, filter: TargetFilter): TargetVerdict {
  const name = normalize(card.name)
  // A card without a name matches no listed name, so it is neither let in nor excluded by name.
  const isNamed = (other: string) => name !== '' && normalize(other) === name
  // Has to precede the other checks, because each of them could reject a card that qualifies by
  // name.
  if (filter.orNames?.some(isNamed)) return { ok: true }
  const excluded = excludedNames(filter).find(isNamed)
  if (excluded !== undefined) return fail(`Excluded: ${excluded}`)

  // A substring test, so a longer type line that contains the word passes, while a missing type
  // fails.
  if (filter.cardType && !normalize(card.type).includes(filter.cardType))
    return fail(`Not a ${filter.cardType}`)
  const outOfBounds =
    checkBounds('Cost', card.cost, filter.minCost, filter.maxCost) ??
    checkBounds('Power', card.power, filter.minPower, filter.maxPower)
  if (outOfBounds) return fail(outOfBounds)

  const { requiresKeyword: keyword, subtype } = filter
  if (keyword && !normalize(card.effect).includes(`[${keyword.toLowerCase()}]`))
    return fail(`Missing [${keyword}]`)
  // Card data often lacks traits, so a missing trait only causes a warning
  if (subtype && !normalize(`${card.family ?? ''} ${card.effect ?? ''}`).includes(subtype.toLowerCase())) {
    return { ok: true, reason: `Subtype "${subtype}" unverified` }
  }
  return { ok: true }
}

const fail = (reason: string): TargetVerdict => ({ ok: false, reason })
const normalize = (text: string | null | undefined) => text?.trim().toLowerCase() ?? ''

/**
 * A non-empty list replaces the single name, which would only repeat its first entry.
 */
function excludedNames({ excludeName, excludeNames }: TargetFilter): string[] {
  if (excludeNames?.length) return excludeNames
  return excludeName ? [excludeName] : []
}

/**
 * Returns the reason for a failure, or `undefined` if the value fits. Both bounds are inclusive:
 * with a maximum of 4, a cost of 4 passes and 5 gives "Cost 5 > 4". An unknown value fails only if
 * there is a bound; 0 is a known value.
 */
function checkBounds(
  label: string,
  value: number | null | undefined,
  min: number | undefined,
  max: number | undefined,
): string | undefined {
  if (min === undefined && max === undefined) return undefined
  if (value === undefined || value === null) return `${label} unknown`
  if (max !== undefined && value > max) return `${label} ${value} > ${max}`
  if (min !== undefined && value < min) return `${label} ${value} < ${min}`
  return undefined
}

/**
 * Numbers are compared with `undefined`, so that a bound of 0 is still shown. A subtype "Navy", a
 * `maxCost` of 4 and the `orNames` A and B give "{Navy} · cost ≤ 4 OR [A/B]".
 */
export function describeFilter(filter: TargetFilter): string {
  const excluded = excludedNames(filter)
  const parts = [
    filter.subtype && `{${filter.subtype}}`,
    filter.cardType && capitalize(filter.cardType),
    filter.maxCost !== undefined && `cost ≤ ${filter.maxCost}`,
    filter.baseCost !== undefined && `base cost ${filter.baseCost}`,
    filter.minCost !== undefined && `cost ≥ ${filter.minCost}`,
    filter.maxPower !== undefined && `power ≤ ${filter.maxPower}`,
    filter.minPower !== undefined && `power ≥ ${filter.minPower}`,
    filter.requiresKeyword && `has [${filter.requiresKeyword}]`,
    excluded.length > 0 && `not [${excluded.join('/')}]`,
  ].filter(Boolean)
  const orNames = filter.orNames?.length ? ` OR [${filter.orNames.join('/')}]` : ''
  return (parts.join(' · ') || 'any card') + orNames
}
