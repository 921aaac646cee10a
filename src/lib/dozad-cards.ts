import type { Tables } from '@/lib/backend/database-types'
import { MINUTE } from '@/lib/base/time-units'
import type { CardInput } from '@/lib/catalogue/one-piece/card-schema'
import { deleteCard, getCardByCode, searchCards, upsertCard } from './dozad-cards.functions'
import { searchOnePieceCards } from './one-piece-cards.functions'

/** A One Piece card as the deck tools and the simulator see it, wherever it was found. */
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
  /** The card's traits as one text. */
  family: string | null
  effect: string | null
  image: string | null
  /** Always the same address as `image`; both names are in use. */
  imageUrl: string | null
  /** Our own stored copy of the image; only cards from our catalogue have one. */
  holvaneImageUrl?: string | null
  source: 'optcgapi'
}

/** The columns of a catalogue row that a card is made from. */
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
 * The catalogue key of a typed code. The deck-list parser has a function of the same name with other rules
 * (it fills up zeros, this one never does): a code cleaned by one must not be compared with the other's.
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

/** Lives as long as the page. A null says that the catalogue has no such card. */
const cache = new Map<string, { at: number; card: DozadCardRow | null }>()
const listeners = new Set<() => void>()

/** The row, null when the catalogue is known to lack it, and nothing when it was not asked lately. */
export function getCachedCard(code: string): DozadCardRow | null | undefined {
  const entry = cache.get(normalizeCardCode(code))
  return entry && Date.now() - entry.at <= CACHE_LIFETIME ? entry.card : undefined
}

/** The row through the cache. A failure is not remembered, so the next call asks again. */
export async function loadCard(code: string): Promise<DozadCardRow | null> {
  const key = normalizeCardCode(code)
  const cached = getCachedCard(key)
  if (cached !== undefined) return cached
  const card = await getCardByCode({ data: { code: key } })
  cache.set(key, { at: Date.now(), card })
  return card
}

/** The same, but a failure reads as null. */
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

/** The code goes out as it is: normalised, a printing such as OP01-001-P1 would name its base card. */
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

/** Calls the listener whenever this page changes the catalogue, until the answer is called. */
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

/** One card from our catalogue, else from the public card API. Never throws. */
export async function resolveDozadCardByCode(text: string): Promise<ResolvedCard> {
  const { card, source } = await lookUpByCode(text)
  return { card, source }
}

/** The same, and whether a card is missing only because a source that may have it did not answer. */
export async function lookUpByCode(text: string): Promise<ResolvedCard & { hasFailed: boolean }> {
  const code = normalizeCardCode(text)
  // The sources refuse a longer text, such as a deck's title, and that is no failure.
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
