import { formatJpy, formatPhp, readPositive } from '@/lib/catalogue/cards/external-price'

/** The games that have a card database with prices from outside providers. */
export const REFERENCE_GAMES = ['pokemon', 'one_piece', 'gundam', 'riftbound', 'lorcana'] as const

/** What one card variant is worth: the chosen outside price, and that price in pesos. */
export type MarketReference = {
  game: string
  card_id: string
  card_name: string | null
  card_code: string | null
  /** Null without a price or a saved exchange rate. Without a rate, pages show only the source amount. */
  php: number | null
  source_currency: 'USD' | 'JPY' | null
  source_amount: number | null
  variant: string | null
  condition: string | null
  type: string | null
  label: string | null
  fx_rate: number | null
}

/** The price chosen by the rules of one game. If there is none, only the card's details are set. */
export type PriceChoice = Pick<
  MarketReference,
  'card_name' | 'card_code' | 'source_currency' | 'source_amount' | 'variant' | 'condition' | 'type'
>

export function withoutPrice(
  card_name: string | null,
  card_code: string | null,
  variant: string | null = null,
): PriceChoice {
  return {
    card_name,
    card_code,
    source_currency: null,
    source_amount: null,
    variant,
    condition: null,
    type: null,
  }
}

export function toMarketReference(
  { game, cardId }: { game: string; cardId: string },
  choice: PriceChoice,
  rate: number | null,
): MarketReference {
  const { card_name, card_code, source_currency, source_amount, variant, condition, type } = choice
  return {
    game,
    card_id: cardId,
    card_name,
    card_code,
    php: source_amount !== null && rate !== null ? source_amount * rate : null,
    source_currency,
    source_amount,
    variant,
    condition,
    type,
    label: source_amount === null ? null : 'Holvane Market Reference',
    fx_rate: rate,
  }
}

/** Whether there is any price to show. A source price is enough, even if it can't be converted to pesos. */
export function hasUsableReference(reference: MarketReference | null | undefined): boolean {
  return readPositive(reference?.php) !== null || readPositive(reference?.source_amount) !== null
}

export function formatPhpEstimate(value: number | null | undefined): string | null {
  return formatPhp(readPositive(value))
}

/** Returns the source price with its currency code, for the small print beside the peso value. */
export function formatSourceAmount(
  amount: number | null | undefined,
  currency: string | null | undefined,
): string | null {
  const value = readPositive(amount)
  if (value === null) return null
  if (currency === 'USD') return `$${value.toFixed(2)} USD`
  if (currency === 'JPY') return `${formatJpy(value)} JPY`
  return null
}
