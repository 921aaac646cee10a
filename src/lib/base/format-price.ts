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

  return symbol + numberFormat(locale, Math.round(value * 100) % 100 === 0 ? 0 : 2).format(value)
}

const formats = new Map<string, Intl.NumberFormat>()

/** Returns a cached format: creating one takes far longer than using it, and a page has dozens of prices. */
function numberFormat(locale: string, decimals: number): Intl.NumberFormat {
  const key = `${locale} ${decimals}`
  let format = formats.get(key)
  if (!format) {
    format = new Intl.NumberFormat(locale, {
      minimumFractionDigits: decimals,
      maximumFractionDigits: decimals,
    })
    formats.set(key, format)
  }
  return format
}
