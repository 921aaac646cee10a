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

/** Details of a card, as passed in the URL by the "List this card" link on its page. */
export type SellPrefill = Partial<Record<(typeof KEYS)[number], string>>

/**
 * Reads a card's details from the URL. Links can come from anywhere, so invalid values are dropped instead of
 * breaking the page.
 */
export function readSellPrefill(search: Record<string, unknown>): SellPrefill {
  return Object.fromEntries(KEYS.map((key) => [key, readText(search[key])]))
}
