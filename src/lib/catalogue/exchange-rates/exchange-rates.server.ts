import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { readPositive } from '@/lib/catalogue/cards/external-price'
import { FOREX_FALLBACK_RATE, resolveActiveJpyToPhp } from './jpy-to-php'

export type UsdPhpRate = {
  rate: number | null
  source: string | null
  synced_at: string | null
  status: string | null
}

async function fetchUsdPhpRow() {
  const { data } = await supabaseAdmin
    .from('holvane_fx_rates')
    .select('rate, source, synced_at, last_status')
    .match({ base_currency: 'USD', quote_currency: 'PHP' })
    .maybeSingle()
    .throwOnError()
  return data
}

/** Returns pesos per dollar, or null if no rate is saved: there is no fallback. Throws if the read fails. */
export async function readUsdToPhp(): Promise<number | null> {
  return readPositive((await fetchUsdPhpRow())?.rate)
}

/** Returns the dollar rate and its source. If the read fails, `rate` is null, and pages show only dollars. */
export async function readUsdPhpRate(): Promise<UsdPhpRate> {
  try {
    const row = await fetchUsdPhpRow()
    return {
      rate: readPositive(row?.rate),
      source: row?.source ?? null,
      synced_at: row?.synced_at ?? null,
      status: row?.last_status ?? null,
    }
  } catch (error) {
    console.error('[exchange-rates] the dollar rate cannot be read:', error)
    return { rate: null, source: null, synced_at: null, status: null }
  }
}

export async function fetchJpyRateSettings() {
  const { data } = await supabaseAdmin
    .from('op_yuyutei_settings')
    .select(
      'manual_jpy_to_php, manual_override, auto_jpy_to_php, jpy_to_php, forex_source, forex_last_synced_at, forex_last_status, forex_last_error, updated_at',
    )
    .eq('id', true)
    .maybeSingle()
    .throwOnError()
  return data
}

/** Returns pesos per yen, or the fallback rate if none is saved. Throws if the settings cannot be read. */
export async function readJpyToPhp(): Promise<number> {
  return resolveActiveJpyToPhp(await fetchJpyRateSettings())
}

/** Returns pesos per yen for pages, which use the fallback rate if the settings cannot be read. */
export function readJpyToPhpOrFallback(): Promise<number> {
  return readJpyToPhp().catch((error: unknown) => {
    console.error('[exchange-rates] the yen rate cannot be read:', error)
    return FOREX_FALLBACK_RATE
  })
}
