import { type Amount, readAmount } from '@/lib/cards/price-format'

/** The columns of the yen settings row that decide the rate. */
export type JpyRateSettings = {
  manual_jpy_to_php: Amount
  manual_override: boolean | null
  auto_jpy_to_php: Amount
  jpy_to_php: Amount
}

/** Pesos per yen while nothing else is known. */
export const FOREX_FALLBACK_RATE = 0.38

/** The one yen rate of the system: staff's own while its switch is on, else the latest fetched one. */
export function resolveActiveJpyToPhp(settings: JpyRateSettings | null | undefined): number {
  if (!settings) return FOREX_FALLBACK_RATE
  const rates = [
    settings.manual_override ? settings.manual_jpy_to_php : null,
    settings.auto_jpy_to_php,
    settings.jpy_to_php,
  ]
  return rates.map(readAmount).find((rate) => rate !== null && rate > 0) ?? FOREX_FALLBACK_RATE
}
