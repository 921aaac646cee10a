// Prices from outside, in dollars or yen. What sellers here ask is formatted by `formatPrice`.

/** Amounts and rates come from tables, providers and forms: as numbers, as numeric text, or not at all. */
export type Amount = number | string | null | undefined

/** For `.match()`. Signed, misprinted and perfect copies have prices of their own, which never stand for the card. */
export const ORDINARY_COPY = { is_signed: false, is_error: false, is_perfect: false }

/** What to show large and what to show small beside it. */
export type PriceDisplay = { primary: string | null; secondary: string | null }

// Set pages format thousands of prices at once, and making a formatter is what costs time.
const wholePesos = new Intl.NumberFormat('en-PH', { maximumFractionDigits: 0 })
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

/** An amount that counts: a price or a rate of nothing, and a text that is no number, mean "none". */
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

/** Centavos matter below ₱100 only. */
export function formatPhp(amount: Amount): string | null {
  const value = readAmount(amount)
  if (value === null) return null
  return `₱${Math.abs(value) >= 100 ? wholePesos.format(Math.round(value)) : pesosAndCentavos.format(value)}`
}

/** On the pages of yen prices, and on the axes of charts. */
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

/** Pesos first, with the source price beside them; without a rate the source price stands alone. */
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
