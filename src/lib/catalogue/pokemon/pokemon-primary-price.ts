import { type Amount, readAmount } from '@/lib/catalogue/cards/external-price'

type PokemonPrice = {
  variant: string | null
  condition: string | null
  market_price: Amount
}

const lettersOf = (text: string | null | undefined) => (text ?? '').toLowerCase().replace(/[^a-z]/g, '')

/** Ranks prints by how well their price represents the card; 0 is best. */
export function pokemonVariantRank(variant: string | null | undefined): number {
  const name = lettersOf(variant)
  if (name === '') return 9
  if (name === 'unlimitedholofoil') return 0
  if (name === 'holofoil') return 1
  if (name === 'normal') return 2
  if (!name.includes('holo')) return 6
  if (name.includes('unlimited')) return 3
  return name.includes('reverse') ? 5 : 4
}

/**
 * Decides between prints of the same rank. Most people own the unlimited one; a first edition, which may also
 * be called "1st Edition", costs many times as much.
 */
export function pokemonEditionRank(variant: string | null | undefined): number {
  const name = lettersOf(variant)
  const has = (mark: string) => Number(name.includes(mark))
  return 2 * has('stedition') + has('shadowless') - has('unlimited')
}

type Print = Pick<PokemonPrice, 'variant'>

export const byPokemonPrint = (a: Print, b: Print) =>
  pokemonVariantRank(a.variant) - pokemonVariantRank(b.variant) ||
  pokemonEditionRank(a.variant) - pokemonEditionRank(b.variant)

const CONDITION_RANKS = new Map([
  ['nm', 0],
  ['lp', 1],
  ['mp', 2],
  ['hp', 3],
  ['dm', 4],
  ['dmg', 4],
  ['damaged', 4],
])

export function pokemonConditionRank(condition: string | null | undefined): number {
  return CONDITION_RANKS.get(lettersOf(condition)) ?? 8
}

/** Picks the ungraded price that represents a card: by print, then condition, then the higher price. */
export function pickPrimaryPokemonPrice<Price extends PokemonPrice>(prices: readonly Price[]): Price | null {
  const marketOf = (price: Price) => readAmount(price.market_price) ?? 0
  const [primary] = prices
    .filter((price) => marketOf(price) > 0)
    .sort(
      (a, b) =>
        byPokemonPrint(a, b) ||
        pokemonConditionRank(a.condition) - pokemonConditionRank(b.condition) ||
        marketOf(b) - marketOf(a),
    )
  return primary ?? null
}
