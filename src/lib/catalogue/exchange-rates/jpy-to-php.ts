import { type Amount, readAmount, readPositive } from '@/lib/catalogue/cards/external-price'

/** The columns of the yen settings row that determine the rate. */
export type JpyRateSettings = {
  manual_jpy_to_php: Amount
  manual_override: boolean | null
  auto_jpy_to_php: Amount
  jpy_to_php: Amount
}

/** Pesos per yen if no other rate is available. */
export const FOREX_FALLBACK_RATE = 0.38

/**
 * Returns the current yen rate: the manual one while switched on, else the last fetched one, else the saved
 * `jpy_to_php`, which was the current rate after the last change. If none is set, returns the fallback rate.
 */
export function resolveActiveJpyToPhp(settings: JpyRateSettings | null | undefined): number {
  if (!settings) return FOREX_FALLBACK_RATE
  const rates = [
    settings.manual_override ? settings.manual_jpy_to_php : null,
    settings.auto_jpy_to_php,
    settings.jpy_to_php,
  ]
  return rates.map(readPositive).find((rate) => rate !== null) ?? FOREX_FALLBACK_RATE
}

/** The yen rate with its details, for pages and staff. */
export type YuyuteiRateInfo = {
  jpyToPhp: number
  activeRate: number
  /** Depends only on `manualOverride`, even if no manual rate is set. */
  activeSource: 'manual' | 'auto'
  manualRate: number | null
  autoRate: number | null
  manualOverride: boolean
  forexSource: string | null
  forexLastSyncedAt: string | null
  forexLastStatus: string | null
  forexLastError: string | null
  updatedAt: string | null
}

type JpyRateRow = JpyRateSettings & {
  forex_source: string | null
  forex_last_synced_at: string | null
  forex_last_status: string | null
  forex_last_error: string | null
  updated_at: string | null
}

export function describeJpyRate(settings: JpyRateRow | null): YuyuteiRateInfo {
  const activeRate = resolveActiveJpyToPhp(settings)
  const manualOverride = settings?.manual_override ?? false
  return {
    jpyToPhp: activeRate,
    activeRate,
    activeSource: manualOverride ? 'manual' : 'auto',
    manualRate: readAmount(settings?.manual_jpy_to_php),
    autoRate: readAmount(settings?.auto_jpy_to_php),
    manualOverride,
    forexSource: settings?.forex_source ?? null,
    forexLastSyncedAt: settings?.forex_last_synced_at ?? null,
    forexLastStatus: settings?.forex_last_status ?? null,
    forexLastError: settings?.forex_last_error ?? null,
    updatedAt: settings?.updated_at ?? null,
  }
}
