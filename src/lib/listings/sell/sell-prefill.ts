import { readText } from '@/lib/app/router/search-values'

const KEYS = [
  'prefillGame',
  'prefillCode',
  'prefillName',
  'prefillImage',
  'prefillSet',
  'prefillNumber',
  'prefillRarity',
  'prefillVariantKey',
  'prefillLanguage',
  'redirect',
] as const

/** What the link "List this card" of a card page says about the card. */
export type SellPrefill = Partial<Record<(typeof KEYS)[number], string>>

/**
 * Reads the parameters of such a link. Links can come from anywhere, so values that are not text are dropped,
 * and the page still opens.
 */
export function readSellPrefill(search: Record<string, unknown>): SellPrefill {
  return Object.fromEntries(KEYS.map((key) => [key, readText(search[key])]))
}
