import { extractCode } from './deck-parser'
import {
  deleteCardOverride,
  getCardOverride,
  getCardOverrides,
  overrideToNormalizedCard,
} from './decks/lookup/card-overrides'
import { lookupByCodeCached } from './decks/lookup/lookup-cache'
import { getMissingCardReport, type MissingCardReason, recordMissingCard } from './decks/lookup/missing-cards'
import { dozadCardToNormalized, fetchCard, type NormalizedCard } from './dozad-cards'

/** The result of looking up one name of a deck list. */
export type CardLookup = FoundCard | MissingCard

type FoundCard = {
  /** The name exactly as the deck list has it. */
  rawName: string
  /** The card code in the name, in upper case. */
  code: string | null
  /** `needs_review`: several cards have the code, and `card` is the first of them. */
  status: 'matched' | 'needs_review'
  card: NormalizedCard
  candidates: NormalizedCard[]
}

type MissingCard = {
  rawName: string
  code: string | null
  /**
   * `unknown`: the name contains no card code; `no_match`: it does, but no card was found, or the lookup
   * failed.
   */
  status: 'no_match' | 'unknown'
  card?: undefined
  candidates?: undefined
}

/** The overall result of a deck's lookups. */
export type DeckDbStatus = 'no_codes' | 'unavailable' | 'active' | 'partial'

/**
 * Lookups by card name, as written in the deck list. Members type these names, so read them with `ownValue`,
 * which ignores inherited keys such as "constructor".
 */
export type CardLookups = Record<string, CardLookup>

export type ResolvedDeck = { lookups: CardLookups; dbStatus: DeckDbStatus }

/** The caller and its deck, for the missing-card report. */
export type ResolveOptions = string | { source: string; deckName?: string | null; deckId?: string | null }

type Outcome = {
  candidates: NormalizedCard[]
  /** How this lookup counts in the deck's `DeckDbStatus`. */
  attempt: 'none' | 'matched' | 'missed' | 'failed'
  missing?: MissingCardReason
}

/** Finds the card of each name: a local correction first, then our catalogue, then the public card API. */
export async function resolveDeck(
  names: readonly string[],
  options: ResolveOptions = 'unknown',
): Promise<ResolvedDeck> {
  const caller = typeof options === 'string' ? { source: options } : options
  const lookups: [string, CardLookup][] = []
  const attempts: Outcome['attempt'][] = []
  for (const rawName of new Set(names)) {
    // An alternative printing such as op01-016_p1 is looked up as its base card.
    const code = extractCode(rawName.replace(/(\d-\d{3})_[pr]\d+/i, '$1'))
    const { candidates, attempt, missing } = await findCard(code)
    if (missing) recordMissingCard({ ...caller, rawName, code, reason: missing })
    if (attempt !== 'none') attempts.push(attempt)
    lookups.push([rawName, toLookup(rawName, code, candidates)])
  }
  return { lookups: Object.fromEntries(lookups), dbStatus: summarize(attempts) }
}

async function findCard(code: string | null): Promise<Outcome> {
  if (!code) return { candidates: [], attempt: 'none', missing: 'no_code' }
  const override = getCardOverride(code)
  if (override) return { candidates: [overrideToNormalizedCard(override)], attempt: 'matched' }

  // The card API can't find starter-deck cards by code.
  const isStarter = /^ST\d/.test(code)
  const row = await fetchCard(code)
  if (row) {
    const card = dozadCardToNormalized(row)
    return matched([isStarter || isComplete(card) ? card : await fillFromOutside(card, code)])
  }
  return isStarter ? { candidates: [], attempt: 'none', missing: 'no_match' } : findOutside(code)
}

async function findOutside(code: string): Promise<Outcome> {
  try {
    const { status, matches } = await lookupByCodeCached(code)
    if (status === 'active' && matches.length > 0) return matched(matches)
    if (status === 'no_matches') return { candidates: [], attempt: 'missed', missing: 'no_match' }
  } catch (error) {
    console.error('[one-piece-cards] lookup error', code, error)
  }
  return { candidates: [], attempt: 'failed', missing: 'lookup_error' }
}

async function fillFromOutside(card: NormalizedCard, code: string): Promise<NormalizedCard> {
  try {
    const [match] = (await lookupByCodeCached(code)).matches
    if (!match) return card
    return {
      ...card,
      type: card.type ?? match.type,
      power: card.power ?? match.power,
      cost: card.cost ?? match.cost,
      color: card.color ?? match.color,
      counter: card.counter ?? match.counter,
      effect: card.effect ?? match.effect,
      family: card.family ?? match.family,
      image: card.image ?? match.image ?? match.imageUrl,
      imageUrl: card.imageUrl ?? match.imageUrl ?? match.image,
    }
  } catch (error) {
    console.error('[one-piece-cards] metadata fallback failed', code, error)
    return card
  }
}

const hasImage = (card: NormalizedCard | undefined) => Boolean(card?.imageUrl || card?.image)

function isComplete(card: NormalizedCard): boolean {
  return hasImage(card) && ![card.type, card.power, card.cost, card.color].includes(null)
}

function matched(candidates: NormalizedCard[]): Outcome {
  return { candidates, attempt: 'matched', missing: hasImage(candidates[0]) ? undefined : 'no_image' }
}

function toLookup(rawName: string, code: string | null, candidates: NormalizedCard[]): CardLookup {
  const [card] = candidates
  if (!card) return { rawName, code, status: code ? 'no_match' : 'unknown' }
  return { rawName, code, status: candidates.length > 1 ? 'needs_review' : 'matched', card, candidates }
}

function summarize(attempts: Outcome['attempt'][]): DeckDbStatus {
  if (attempts.length === 0) return 'no_codes'
  if (attempts.every((attempt) => attempt === 'failed')) return 'unavailable'
  return attempts.every((attempt) => attempt === 'matched') ? 'active' : 'partial'
}

// For the browser console: the repair plan of the card-identity audit tells admins to call
// `deleteCardOverride` there.
if (typeof window !== 'undefined') {
  Object.assign(window, {
    __holvaneMissing: getMissingCardReport,
    __holvaneOverrides: getCardOverrides,
    deleteCardOverride,
  })
}
