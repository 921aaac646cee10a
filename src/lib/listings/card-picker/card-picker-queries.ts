import { queryOptions, skipToken } from '@tanstack/react-query'
import { MINUTE } from '@/lib/base/time-units'
import { searchUntilFound } from '@/lib/catalogue/cards/shorter-searches'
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

/** The official cards that match a search text. `language` is the language that they are printed in. */
export function officialCardsQuery(game: string, language: string, text: string) {
  const printLanguage = language === 'japanese' ? 'jp' : 'en'
  const find = SEARCHES.get(game)
  return queryOptions({
    queryKey: ['card-picker', game, printLanguage, text.toLowerCase()],
    // Because the signal is used, a search is aborted when the next one replaces it.
    queryFn:
      find && text.length >= MIN_SEARCH_LENGTH
        ? async ({ signal }) =>
            withoutRepeats(await searchUntilFound(text, (name) => find(name, signal, printLanguage)))
        : skipToken,
    staleTime: MINUTE,
  })
}

/**
 * Removes duplicate prints. The shop lists some prints under two sets. Buyers can't tell these apart, and
 * prices are looked up for the first one, so the first is kept. Other prints are also in the catalogue, but
 * without the shop's key, which the price lookup needs.
 */
function withoutRepeats(cards: PickedCard[]): PickedCard[] {
  const prints = new Map<string, PickedCard>()
  const keyed = new Set(cards.map(({ code, variantKey }) => variantKey && code))
  for (const card of cards) {
    if (!card.variantKey && keyed.has(card.code)) continue
    const key = `${card.code} ${card.variantKey}`
    if (!prints.has(key)) prints.set(key, card)
  }
  return [...prints.values()]
}
