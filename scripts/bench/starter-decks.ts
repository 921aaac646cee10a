/*
 * Parses the list of a starter deck and looks up its entries among the demo's printed cards, in
 * memory. The result holds the list, its entries and a map from entry to lookup, in the shape that
 * the app's card search uses.
 */
import { readPrintedCards, toCatalogueRow } from '../../local-backend/demo/printed-cards.ts'
import { STARTER_DECKS } from '../../src/data/starter-decks/index.ts'
import type { NormalizedCard } from '../../src/lib/dozad-cards.ts'
import type { CardLookup } from '../../src/lib/one-piece-cards.ts'
import { load } from './load.ts'

/** Returns a starter deck with the demo's card data, without a backend. */
export async function readStarterDeck(index: number) {
  const { extractCode, parseDeckList } = await load<typeof import('../../src/lib/deck-parser')>('deck-parser')
  // Keyed by card number, which `extractCode` has to find in an entry. An entry without a match
  // yields `no_match` instead of an error.
  const printed = new Map(readPrintedCards().map((card) => [card.card_number, toCatalogueRow(card)]))
  const lookUp = (rawName: string): CardLookup => {
    const code = extractCode(rawName)
    const row = printed.get(code ?? '')
    if (!row) return { rawName, code, status: 'no_match' }
    const extras = {
      family: row.traits.join(' / '),
      image: null,
      imageUrl: null,
      source: 'optcgapi',
    } as const
    const card: NormalizedCard = { ...row, ...extras, cardCode: row.code, set: row.set_code }
    return { rawName, code, status: 'matched', card, candidates: [card] }
  }
  const { list } = STARTER_DECKS[index]!
  const entries = parseDeckList(list).cards
  // Entries with the same text share one lookup, while `entries` keeps the repeats.
  return { list, entries, lookups: new Map(entries.map((name) => [name, lookUp(name)])) }
}
