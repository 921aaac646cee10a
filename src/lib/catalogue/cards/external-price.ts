// Formats outside providers' prices, in dollars or yen. Sellers' prices are formatted by `formatPrice`.

/** Amounts and rates come from tables, providers and forms: as numbers, as numeric text, or not at all. */
export type Amount = number | string | null | undefined

/** For `.match()`: leaves out signed, misprinted and perfect copies, whose prices are exceptional. */
export const ORDINARY_COPY = { is_signed: false, is_error: false, is_perfect: false }

/** A price to show large, and one to show small beside it. */
export type PriceDisplay = { primary: string | null; secondary: string | null }

// These formatters are created only once: creating one is slow, and set pages format thousands of prices.
const wholePesos = new Intl.NumberFormat('en-PH', { maximumFractionDigits: 0, signDisplay: 'negative' })
const pesosAndCentavos = new Intl.NumberFormat('en-PH', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 2,
})
const wholeYen = new Intl.NumberFormat('en-US', { maximumFractionDigits: 0 })
const dollars = currencyFormat('USD')

function currencyFormat(currency: string) {
  return new Intl.NumberFormat('en-US', { style: 'currency', currency, maximumFractionDigits: 2 })
}

export function readAmount(amount: Amount): number | null {
  if (amount == null || (typeof amount === 'string' && amount.trim() === '')) return null
  const value = Number(amount)
  return Number.isFinite(value) ? value : null
}

/** Returns the amount if it is positive, else null: 0 means that there is no price. */
export function readPositive(amount: Amount): number | null {
  const value = readAmount(amount)
  return value !== null && value > 0 ? value : null
}

function convert(amount: Amount, rate: Amount): number | null {
  const value = readAmount(amount)
  const factor = readPositive(rate)
  return value === null || factor === null ? null : value * factor
}

export const convertUsdToPhp = (usd: Amount, rate: Amount) => convert(usd, rate)
export const convertJpyToPhp = (jpy: Amount, rate: Amount) => convert(jpy, rate)

/** Shows centavos only below ₱100. */
export function formatPhp(amount: Amount): string | null {
  const value = readAmount(amount)
  if (value === null) return null
  return `₱${Math.abs(value) >= 100 ? wholePesos.format(Math.round(value)) : pesosAndCentavos.format(value)}`
}

/** Formats whole pesos. Unlike `formatPhp`, it never shows centavos. */
export const formatWholePhp = (amount: number) => `₱${wholePesos.format(Math.round(amount))}`

export function formatUsd(amount: Amount, currency?: string | null): string | null {
  const value = readAmount(amount)
  if (value === null) return null
  if (!currency || currency.toUpperCase() === 'USD') return dollars.format(value)
  const isCurrencyCode = /^[a-z]{3}$/i.test(currency)
  return isCurrencyCode ? currencyFormat(currency).format(value) : `${currency} ${value.toFixed(2)}`
}

export function formatJpy(amount: Amount): string | null {
  const value = readAmount(amount)
  return value === null ? null : `¥${wholeYen.format(Math.round(value))}`
}

/** Returns pesos as the main price with the source price beside it; without a rate, only the source price. */
export function formatPriceWithPhp(
  source: Amount,
  sourceCurrency: string | null | undefined,
  usdToPhp: Amount,
  jpyToPhp: Amount,
): PriceDisplay {
  const currency = (sourceCurrency || 'USD').toUpperCase()
  const isYen = currency === 'JPY'
  const original = isYen ? formatJpy(source) : formatUsd(source, currency)
  const pesos = isYen
    ? formatPhp(convertJpyToPhp(source, jpyToPhp))
    : currency === 'USD'
      ? formatPhp(convertUsdToPhp(source, usdToPhp))
      : null
  return pesos ? { primary: pesos, secondary: `${original} source` } : { primary: original, secondary: null }
}
