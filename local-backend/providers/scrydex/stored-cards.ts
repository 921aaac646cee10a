import type { ReadTable, Row } from '../demo-tables.ts'
import { type Expansion, type Game, makeCard } from './made-up-cards.ts'

const KEYS: Record<Game, string> = {
  pokemon: 'pokemon',
  lorcana: 'lorcana',
  onepiece: 'op_en',
  riftbound: 'riftbound',
}

/** The minimum number of digits that a card's number has in its id. */
const ID_DIGITS: Record<Game, number> = { pokemon: 1, lorcana: 1, onepiece: 3, riftbound: 3 }

/** Returns the demo's set with this id, if there is one. */
export async function findStoredSet(
  game: Game,
  id: string,
  readTable: ReadTable,
): Promise<Expansion | undefined> {
  const [set] = await readTable(`${KEYS[game]}_scrydex_expansions`, { expansion_id: `eq.${id}` })
  return (
    set && {
      id,
      name: set.name,
      total: set.total ?? set.card_count ?? 0,
      release_date: set.release_date,
      language_code: set.language_code,
    }
  )
}

/** Returns the set's stored cards, and made-up ones for the numbers that the demo lacks. */
export async function listStoredCards(game: Game, set: Expansion, readTable: ReadTable) {
  const [cards, prices] = await Promise.all([
    readTable(`${KEYS[game]}_scrydex_cards`, { expansion_id: `eq.${set.id}`, order: 'scrydex_id' }),
    readTable(`${KEYS[game]}_scrydex_prices`, { scrydex_card_id: `like.${set.id}-*`, order: 'id' }),
  ])
  const byNumber = new Map(cards.map((card) => [card.expansion_sort_order, card]))
  for (let number = 1; number <= set.total; number++) {
    const id = `${set.id}-${String(number).padStart(ID_DIGITS[game], '0')}`
    if (!byNumber.has(number)) byNumber.set(number, { ...makeCard(game, set, number, true), id })
  }
  return [...byNumber.values()]
    .sort((a, b) => a.expansion_sort_order - b.expansion_sort_order)
    .map((card) => (card.scrydex_id ? toRecord(card, prices) : card))
}

/** Converts a stored card to the provider's format. Most columns have the same names as its fields. */
function toRecord({ raw_payload, ...card }: Row, prices: Row[]) {
  const variants: Row[] = card.variants ?? [{ name: 'normal' }]
  const ownPrices = prices.filter((price) => price.scrydex_card_id === card.scrydex_id)
  return {
    ...raw_payload,
    ...card,
    id: card.scrydex_id,
    variants: variants.map((variant) => ({
      ...variant,
      prices: ownPrices
        .filter((price) => (price.variant ?? price.variant_name) === variant.name)
        .map(toEntry),
    })),
  }
}

const toEntry = (price: Row) => ({
  type: price.price_type,
  condition: price.condition,
  company: price.company,
  grade: price.grade,
  low: price.low_price ?? price.low_usd,
  market: price.market_price ?? price.market_usd,
  currency: price.currency,
})
