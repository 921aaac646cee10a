import { queryOptions, skipToken } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { findOnePieceCards } from './one-piece-cards'
import type { PickedCard } from './picked-card'
import { findPokemonCards } from './pokemon-cards'
import { findGundamCards, findLorcanaCards, findRiftboundCards } from './provider-cards'

type PrintLanguage = 'en' | 'jp'
type FindCards = (text: string, signal: AbortSignal, language: PrintLanguage) => Promise<PickedCard[]>

const SEARCHES: ReadonlyMap<string, FindCards> = new Map<string, FindCards>([
  ['one_piece', findOnePieceCards],
  ['pokemon', findPokemonCards],
  ['gundam', findGundamCards],
  ['riftbound', findRiftboundCards],
  ['lorcana', findLorcanaCards],
])

/** Fewer characters would match half of the catalogue. */
export const MIN_SEARCH_LENGTH = 2

/** The official cards that a text may mean. `language` is the one that the card is printed in. */
export function officialCardsQuery(game: string, language: string, text: string) {
  const printLanguage = language === 'japanese' ? 'jp' : 'en'
  const find = SEARCHES.get(game)
  return queryOptions({
    queryKey: ['card-picker', game, printLanguage, text.toLowerCase()],
    // Because the signal is used, a search is aborted when the next one replaces it.
    queryFn:
      find && text.length >= MIN_SEARCH_LENGTH
        ? async ({ signal }) => {
            const cards = await find(text, signal, printLanguage)
            const name = withoutPrintWords(text)
            const isNamed = cards.length === 0 && name.length >= MIN_SEARCH_LENGTH && name !== text
            return withoutRepeats(isNamed ? await find(name, signal, printLanguage) : cards)
          }
        : skipToken,
    staleTime: MINUTE,
  })
}

const PRINT_WORDS =
  /\b(?:manga|parallel|alt(?:ernate)?|full|special|signed|foil|holo|reverse|art|rare|one piece|pok[eé]mon|gundam|riftbound|lorcana)(?![\p{L}\d])/giu

/** Removes the words for a print or game, which no card's name contains: "Manga Shanks" becomes "Shanks". */
const withoutPrintWords = (text: string) => text.replace(PRINT_WORDS, ' ').replace(/\s+/g, ' ').trim()

/**
 * Removes repeated prints: the shop lists some on the pages of two sets. Nothing tells them apart, and prices
 * are looked up for the first.
 */
function withoutRepeats(cards: PickedCard[]): PickedCard[] {
  const prints = new Map<string, PickedCard>()
  for (const card of cards) {
    const key = `${card.code} ${card.variantKey}`
    if (!prints.has(key)) prints.set(key, card)
  }
  return [...prints.values()]
}
