import type { Tables } from '@/lib/backend/database-types'
import { MINUTE } from '@/lib/base/time-units'
import type { CardInput } from '@/lib/catalogue/one-piece/card-schema'
import { deleteCard, getCardByCode, searchCards, upsertCard } from './dozad-cards.functions'
import { searchOnePieceCards } from './one-piece-cards.functions'

/** A One Piece card as the deck tools and the simulator use it, whatever its source. */
export type NormalizedCard = {
  name: string
  cardCode: string
  set: string | null
  type: string | null
  cost: number | null
  color: string | null
  counter: number | null
  power: number | null
  rarity: string | null
  /** The card's traits as one text. Those from our catalogue are joined by " / ". */
  family: string | null
  effect: string | null
  image: string | null
  /** Always the same URL as `image`; both names are used. */
  imageUrl: string | null
  /** URL of our own copy of the image; only cards from our catalogue have one. */
  holvaneImageUrl?: string | null
  source: 'optcgapi'
}

/** The catalogue columns that `dozadCardToNormalized` needs. */
export type DozadCardColumns = Pick<
  Tables<'dozad_cards'>,
  | 'code'
  | 'name'
  | 'set_code'
  | 'type'
  | 'cost'
  | 'color'
  | 'counter'
  | 'power'
  | 'rarity'
  | 'traits'
  | 'effect'
  | 'image_url'
  | 'holvane_image_url'
>

/**
 * Returns the catalogue key for a card code typed by a user. The deck-list parser has a function of the same
 * name with different rules (it pads with zeros, this one never does): never compare a code from one with a
 * code from the other.
 */
export function normalizeCardCode(text: string | null | undefined): string {
  if (!text) return ''
  const cleaned = text
    .replace(/[\u2010-\u2015\u2212]/g, '-')
    .replace(/\s+/g, ' ')
    .trim()
    .toUpperCase()
  const code = /\b([A-Z]{2,4}\d{2,3})[ -]*(\d{2,4})\b/.exec(cleaned)
  return code ? `${code[1]}-${code[2]}` : cleaned.replaceAll(' ', '-')
}

export function dozadCardToNormalized(row: DozadCardColumns): NormalizedCard {
  const image = row.holvane_image_url || row.image_url || null
  return {
    name: row.name,
    cardCode: row.code,
    set: row.set_code,
    type: row.type,
    cost: row.cost,
    color: row.color,
    counter: row.counter,
    power: row.power,
    rarity: row.rarity,
    family: row.traits.join(' / ') || null,
    effect: row.effect,
    image,
    imageUrl: image,
    holvaneImageUrl: row.holvane_image_url || null,
    source: 'optcgapi',
  }
}

export type DozadCardRow = Tables<'dozad_cards'>

const CACHE_LIFETIME = 10 * MINUTE

/** Catalogue rows by card code. `null`: the catalogue has no such card. */
const cache = new Map<string, { at: number; card: DozadCardRow | null }>()
const listeners = new Set<() => void>()

/**
 * Returns the cached row, `null` if the catalogue has no such card, or `undefined` if nothing recent is
 * cached.
 */
export function getCachedCard(code: string): DozadCardRow | null | undefined {
  const entry = cache.get(normalizeCardCode(code))
  return entry && Date.now() - entry.at <= CACHE_LIFETIME ? entry.card : undefined
}

/** Returns the row from the cache or the catalogue. Errors are not cached, so the next call retries. */
export async function loadCard(code: string): Promise<DozadCardRow | null> {
  const key = normalizeCardCode(code)
  const cached = getCachedCard(key)
  if (cached !== undefined) return cached
  const card = await getCardByCode({ data: { code: key } })
  cache.set(key, { at: Date.now(), card })
  return card
}

/** Like `loadCard`, but returns `null` on errors. */
export async function fetchCard(code: string): Promise<DozadCardRow | null> {
  try {
    return await loadCard(code)
  } catch (error) {
    console.error('[card-db] fetchCard failed', code, error)
    return null
  }
}

export async function searchCardDb(query: string, limit = 50): Promise<DozadCardRow[]> {
  try {
    return await searchCards({ data: { query, limit } })
  } catch (error) {
    console.error('[card-db] searchCardDb failed', error)
    return []
  }
}

export async function saveCardDb(input: CardInput): Promise<DozadCardRow> {
  const card = await upsertCard({ data: input })
  cache.set(card.code, { at: Date.now(), card })
  notifyListeners()
  return card
}

/**
 * Deletes a card. The code is sent unchanged: `normalizeCardCode` would turn a printing such as OP01-001-P1
 * into its base card.
 */
export async function deleteCardDb(code: string): Promise<void> {
  const { isRemoved } = await deleteCard({ data: { code } })
  cache.delete(normalizeCardCode(code))
  notifyListeners()
  if (!isRemoved) throw new Error(`${code} was not deleted: it is gone already, or not yours to delete.`)
}

export function clearCardDbCache(): void {
  cache.clear()
  notifyListeners()
}

/**
 * Calls the listener whenever this page changes the catalogue or clears the cache. Returns a function that
 * unsubscribes it.
 */
export function subscribeCardDb(listener: () => void): () => void {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

function notifyListeners() {
  for (const listener of listeners) {
    try {
      listener()
    } catch (error) {
      console.error('[card-db] listener failed', error)
    }
  }
}

const LONGEST_CODE = 40

export type ResolvedCard = { card: NormalizedCard | null; source: 'backend' | 'external' | 'none' }

/** Returns a card from our catalogue, else from the public card API. Never throws. */
export async function resolveDozadCardByCode(text: string): Promise<ResolvedCard> {
  const { card, source } = await lookUpByCode(text)
  return { card, source }
}

/**
 * Like `resolveDozadCardByCode`, but also returns `hasFailed`: no card was found, but a source that may have
 * it failed.
 */
export async function lookUpByCode(text: string): Promise<ResolvedCard & { hasFailed: boolean }> {
  const code = normalizeCardCode(text)
  // The sources reject longer strings, such as a deck's title. That counts as not found, not as a failure.
  if (!code || code.length > LONGEST_CODE) return { card: null, source: 'none', hasFailed: false }
  const row = await fetchCard(code)
  if (row) return { card: dozadCardToNormalized(row), source: 'backend', hasFailed: false }
  let hasFailed = getCachedCard(code) === undefined
  try {
    const { matches, success } = await searchOnePieceCards({ data: { cardCode: code } })
    const [card] = matches
    if (card) return { card, source: 'external', hasFailed: false }
    hasFailed ||= !success
  } catch (error) {
    console.error('[resolveDozadCardByCode] external lookup failed', code, error)
    hasFailed = true
  }
  return { card: null, source: 'none', hasFailed }
}
