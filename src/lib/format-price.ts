/**
 * Maps each supported currency to its symbol and number locale, from which `formatPrice` builds
 * the text.
 */
export const CURRENCIES = {
  PHP: { symbol: '₱', locale: 'en-PH' },
  USD: { symbol: '$', locale: 'en-US' },
} as const

export type Currency = keyof typeof CURRENCIES

export const DEFAULT_CURRENCY: Currency = 'PHP'

/** Formats a marketplace amount; cents appear only when there are some. */
export function formatPrice(
  amount: number | string | null | undefined,
  currency: Currency = DEFAULT_CURRENCY,
): string {
  const { symbol, locale } = CURRENCIES[currency]
  const value = typeof amount === 'string' ? Number.parseFloat(amount) : (amount ?? 0)
  if (!Number.isFinite(value)) return `${symbol}0`

  // Decided on rounded cents: 12.5 gives 1250, remainder 50, so "₱12.50", while 12.004 gives 1200
  // and "₱12".
  const decimals = Math.round(value * 100) % 100 === 0 ? 0 : 2
  return (
    symbol +
    value.toLocaleString(locale, { minimumFractionDigits: decimals, maximumFractionDigits: decimals })
  )
}
