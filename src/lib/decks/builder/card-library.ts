import { browserMap } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import { containsCardWords } from '@/lib/catalogue/cards/card-search'
import { normalizeSetCode } from '@/lib/catalogue/one-piece/set-codes'
import type { NormalizedCard } from '@/lib/dozad-cards'
import { cardColors } from '../deck'
import { lookupCache } from '../lookup/lookup-cache'

export const TYPE_OPTIONS = ['Leader', 'Character', 'Event', 'Stage']

export const COUNTER_OPTIONS = [
  { label: 'Any counter', value: 'any' },
  { label: 'No counter', value: 'none' },
  { label: '1000', value: '1000' },
  { label: '2000', value: '2000' },
]

const RESULT_CAP = 80

/** An empty string means that the filter is off. */
export type CardFilters = Record<'color' | 'type' | 'cost' | 'counter' | 'set' | 'rarity', string>

export const NO_FILTERS: CardFilters = { color: '', type: '', cost: '', counter: '', set: '', rarity: '' }

const isCard = (card: unknown) => isRecord(card) && typeof card.cardCode === 'string' && card.cardCode !== ''

/**
 * Cards found by searches and imports. They are kept out of the lookup cache, which other tools treat as the
 * card API's own data.
 */
const foundCards = browserMap<NormalizedCard>('holvane.deckBuilder.foundCards.v1', isCard)

/**
 * Returns all cards that earlier searches, imports and lookups have saved in this browser, sorted by code.
 */
export function readCardLibrary(): NormalizedCard[] {
  const answered = [...lookupCache.read().values()].flatMap(({ result }) => result.matches.slice(0, 1))
  const cards = onceEach([...foundCards.read().values(), ...answered.filter(isCard)])
  // Reads the set from the code, since the card API uses the set's name where our catalogue has "OP-05".
  const withSets = cards.map((card) => ({ ...card, set: normalizeSetCode(card.cardCode.split('-')[0]) }))
  return withSets.sort((a, b) => a.cardCode.localeCompare(b.cardCode))
}

export function addToLibrary(cards: NormalizedCard[]): void {
  const found = foundCards.read()
  for (const card of onceEach(cards)) found.set(card.cardCode, card)
  foundCards.tryWrite(found)
}

export function filterLibrary(
  library: NormalizedCard[],
  text: string,
  filters: CardFilters,
): NormalizedCard[] {
  const query = text.trim().toLowerCase()
  const { color, type, cost, counter, set, rarity } = filters
  const kept = library.filter(
    (card) =>
      (!color || cardColors(card).some((own) => own.toLowerCase() === color.toLowerCase())) &&
      (!type || card.type?.toLowerCase() === type.toLowerCase()) &&
      (!cost || card.cost === Number(cost)) &&
      (!counter || fitsCounter(card.counter ?? 0, counter)) &&
      (!set || card.set === set) &&
      (!rarity || card.rarity === rarity),
  )
  const found = kept.filter(({ cardCode, name }) => `${cardCode} ${name}`.toLowerCase().includes(query))
  // "monkey d luffy" finds Monkey.D.Luffy only by its words.
  return found.length > 0
    ? found
    : kept.filter(({ cardCode, name }) => containsCardWords([cardCode, name], query))
}

function fitsCounter(counter: number, filter: string): boolean {
  if (filter === 'none') return counter <= 0
  return filter === 'any' ? counter !== 0 : counter === Number(filter)
}

export function distinctValues(library: NormalizedCard[], field: 'set' | 'rarity'): string[] {
  return [...new Set(library.flatMap((card) => card[field] || []))].sort()
}

/** Lists the search results first, whether or not they match the filters, then the filtered library. */
export function listResults(searchResults: NormalizedCard[], filtered: NormalizedCard[]): NormalizedCard[] {
  return onceEach([...searchResults, ...filtered]).slice(0, RESULT_CAP)
}

/** Removes cards with repeated codes, keeping the first of each. */
function onceEach(cards: NormalizedCard[]): NormalizedCard[] {
  const byCode = new Map<string, NormalizedCard>()
  for (const card of cards) if (!byCode.has(card.cardCode)) byCode.set(card.cardCode, card)
  return [...byCode.values()]
}
