import { conditionRank, isRawPrice } from '@/lib/catalogue/card-database/printings'
import { type Amount, readAmount } from '@/lib/catalogue/cards/external-price'
import { type PriceChoice, withoutPrice } from './market-reference'

type LorcanaPriceRow = {
  variant_name: string
  condition: string
  price_type: string
  company: string
  grade: string
  is_perfect: boolean
  is_signed: boolean
  is_error: boolean
  market_usd: Amount
}

/** Parses a card id that may end with a variant: `<card id>__coldFoil`. */
export function parseLorcanaCardId(cardId: string): { scrydexId: string; variant: string | null } {
  const match = /^(.+?)__(.+)$/s.exec(cardId)
  return { scrydexId: match?.[1] ?? cardId, variant: match?.[2] ?? null }
}

// If no variant is requested, several prints may have the best condition. The normal one then wins.
const isSpecialPrint = (price: LorcanaPriceRow) => Number(price.variant_name.toLowerCase() !== 'normal')

export function chooseLorcanaPrice(
  scrydexId: string,
  card: { name: string | null; version: string | null } | null,
  prices: readonly LorcanaPriceRow[],
  variant: string | null,
): PriceChoice {
  const name = card?.name || scrydexId
  const displayName = card?.version ? `${name} — ${card.version}` : name

  const [best] = prices
    .filter(isRawPrice)
    .filter((price) => !variant || price.variant_name.toLowerCase() === variant.toLowerCase())
    .sort(
      (a, b) =>
        conditionRank(a.condition) - conditionRank(b.condition) ||
        isSpecialPrint(a) - isSpecialPrint(b) ||
        a.variant_name.localeCompare(b.variant_name, 'en'),
    )
  const amount = readAmount(best?.market_usd)
  // If the best condition has no price, that of a worse one isn't used, since it would undervalue the card.
  if (!best || amount === null || amount <= 0) return withoutPrice(displayName, scrydexId)

  return {
    card_name: displayName,
    card_code: scrydexId,
    source_currency: 'USD',
    source_amount: amount,
    variant: best.variant_name,
    condition: best.condition || 'NM',
    type: best.price_type,
  }
}
