import { formatPrice } from '@/lib/base/format-price'
import type { TitleSuggestion } from './title-parser'

/** Games whose cards have a hub page with sales history. */
const CARD_HUB_GAMES: readonly string[] = ['pokemon', 'one_piece']

export const NEWEST_SALES = 25

export type CardReference = { setName: string; cardNumber: string; game: string }

/**
 * Combines a form's fields with the title's suggestion. A set or number in the form counts even when it is
 * empty: the title must not bring back what the user removed.
 */
export function resolveCardReference(
  suggestion: TitleSuggestion,
  form: Partial<CardReference>,
): CardReference {
  return {
    setName: (form.setName ?? suggestion.setName ?? suggestion.setCode ?? '').trim(),
    cardNumber: (form.cardNumber ?? suggestion.cardNumber ?? '').trim(),
    game: form.game || suggestion.game || '',
  }
}

/** Whether a reference is specific enough to look up market prices, which takes both a set and a number. */
export function isStrongReference({ setName, cardNumber }: CardReference): boolean {
  return setName !== '' && cardNumber !== ''
}

export function hasCardHub(game: string): boolean {
  return CARD_HUB_GAMES.includes(game)
}

/** Number and price range of the matching listings on offer, and of the confirmed sales. */
export type MarketSummary = {
  activeCount: number
  activeMin: number | null
  activeMax: number | null
  verifiedCount: number
  verifiedMin: number | null
  verifiedMax: number | null
}

export function summarizeMarket(asked: readonly number[], paid: readonly number[]): MarketSummary {
  const active = asked.filter((price) => price > 0)
  const verified = paid.filter((price) => price > 0)
  return {
    activeCount: active.length,
    activeMin: active.length ? Math.min(...active) : null,
    activeMax: active.length ? Math.max(...active) : null,
    verifiedCount: verified.length,
    verifiedMin: verified.length ? Math.min(...verified) : null,
    verifiedMax: verified.length ? Math.max(...verified) : null,
  }
}

/** Whether the page may show "Market active". */
export function isMarketActive(game: string, { activeCount, verifiedCount }: MarketSummary): boolean {
  return hasCardHub(game) && (activeCount >= 5 || verifiedCount >= 3)
}

export function formatPriceRange(min: number | null, max: number | null): string {
  return min === max ? formatPrice(min) : `${formatPrice(min)} – ${formatPrice(max)}`
}
