/*
 * Picks the price row that stands for a Pokémon card and reshapes it into a price choice. Graded
 * rows and, if a variant is wanted, rows of other variants are dropped before the shared picker
 * sees them, so it decides only among acceptable rows.
 */
import { type Amount, readAmount } from '@/lib/catalogue/cards/external-price'
import { pickPrimaryPokemonPrice } from '@/lib/catalogue/pokemon/pokemon-primary-price'
import { normVariantKey } from '@/lib/catalogue/pokemon/pokemon-variants'
import { type PriceChoice, withoutPrice } from './market-reference'

type PokemonPriceRow = {
  variant: string
  condition: string
  price_type: string
  market_price: Amount
  currency: string
}

export function choosePokemonPrice(
  card: { card_id: string; name: string },
  prices: readonly PokemonPriceRow[],
  variantKey: string | null,
): PriceChoice {
  // Both sides are normalized, so "First Edition Shadowless-Holofoil" matches
  // firstEditionShadowlessHolofoil. A key of which nothing is left, such as "--", counts as no
  // wish.
  const wanted = normVariantKey(variantKey)
  const primary = pickPrimaryPokemonPrice(
    prices.filter(
      (price) =>
        price.price_type.toLowerCase() !== 'graded' && (!wanted || normVariantKey(price.variant) === wanted),
    ),
  )
  // Returns the requested variant, so that the page can say that this one has no reference yet.
  if (!primary) return withoutPrice(card.name, card.card_id, variantKey)

  return {
    card_name: card.name,
    card_code: card.card_id,
    // Japanese cards are priced in yen.
    source_currency: primary.currency.toUpperCase() === 'JPY' ? 'JPY' : 'USD',
    source_amount: readAmount(primary.market_price),
    variant: primary.variant,
    condition: primary.condition,
    type: primary.price_type || 'market',
  }
}
