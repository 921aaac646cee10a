/*
 * Fetches the pesos per yen and per dollar from a forex service and saves them, and changes the
 * manual yen rate. Both refreshes run through `refreshRate`, which leaves to a `RateStore` how a
 * result or failure is saved. The yen row also holds the active rate, which each change of a rate
 * or of the switch computes anew from the saved settings. The refreshes return their failures,
 * whereas `changeManualRate` throws.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { failureMessage } from '@/lib/base/message-of'
import { truncateText } from '@/lib/base/truncate-text'
import { asRecord, pickNum } from '@/lib/providers/lenient-readers'
import { requestProvider } from '@/lib/providers/request-provider.server'
import { fetchJpyRateSettings } from './exchange-rates.server'
import { type JpyRateSettings, resolveActiveJpyToPhp } from './jpy-to-php'

// Each write sets only its own columns: the yen row also contains the settings of the automatic price sync.

type FetchedRate = { rate: number; source: string }
/**
 * Check `ok` first: only then does TypeScript allow access to the rate or the error.
 */
export type ForexSyncResult<Success = FetchedRate> = ({ ok: true } & Success) | { ok: false; error: string }

/** Saves the fetched rate of one currency, or the reason why fetching it failed. */
type RateStore = {
  currency: 'JPY' | 'USD'
  /**
   * Must throw if saving fails, or `refreshRate` would report success.
   */
  save: (fetched: FetchedRate, attemptedAt: string) => Promise<void>
  /**
   * Returns a database error instead of throwing it. The query is sent only once it is awaited.
   */
  recordFailure: (message: string, attemptedAt: string) => PromiseLike<{ error: { message: string } | null }>
}

/**
 * Limits only the saved message; the caller gets the full one.
 */
const STORED_ERROR_LENGTH = 500
const USD_PHP = { base_currency: 'USD', quote_currency: 'PHP' }

const yenRow = () => supabaseAdmin.from('op_yuyutei_settings')

const YEN: RateStore = {
  currency: 'JPY',
  async save({ rate, source }, attemptedAt) {
    // The settings are read before the write is sent, so if that read fails, nothing changes. With
    // a manual rate of 0.4 switched on, a fetched 0.37 goes into `auto_jpy_to_php` while
    // `jpy_to_php` stays 0.4.
    await yenRow()
      .upsert({
        id: true,
        jpy_to_php: activeRateAfter(await fetchJpyRateSettings(), { auto_jpy_to_php: rate }),
        auto_jpy_to_php: rate,
        forex_source: source,
        forex_last_synced_at: attemptedAt,
        forex_last_status: 'ok',
        forex_last_error: null,
        updated_at: attemptedAt,
      })
      .throwOnError()
  },
  // Leaves the rates alone, but moves `forex_last_synced_at`, which for yen is thus the time of
  // the last attempt.
  recordFailure: (message, attemptedAt) =>
    yenRow().upsert({
      id: true,
      forex_last_synced_at: attemptedAt,
      forex_last_status: 'failed',
      forex_last_error: message,
    }),
}

const DOLLAR: RateStore = {
  currency: 'USD',
  async save(fetched, attemptedAt) {
    await supabaseAdmin
      .from('holvane_fx_rates')
      .upsert({ ...USD_PHP, ...fetched, synced_at: attemptedAt, last_status: 'ok', last_error: null })
      .throwOnError()
  },
  // An update, as there is no rate to insert: without a saved row, nothing is recorded.
  // `synced_at` keeps the time of the last success.
  recordFailure: (message) =>
    supabaseAdmin
      .from('holvane_fx_rates')
      .update({ last_status: 'failed', last_error: message })
      .match(USD_PHP),
}

export const runForexAutoSync = () => refreshRate(YEN)

export async function runUsdPhpForexAutoSync(): Promise<ForexSyncResult<{ rate: number }>> {
  const result = await refreshRate(DOLLAR)
  return result.ok ? { ok: true, rate: result.rate } : result
}

/** Never throws: a failure is recorded and returned, and the last good rate stays. */
async function refreshRate(store: RateStore): Promise<ForexSyncResult> {
  // Taken before the request, so success and failure alike carry the time at which the attempt
  // began.
  const attemptedAt = new Date().toISOString()
  try {
    const fetched = await fetchPesoRate(store.currency)
    // Inside the `try`, so that a failed save is recorded like a failed fetch.
    await store.save(fetched, attemptedAt)
    return { ok: true, ...fetched }
  } catch (thrown) {
    const message = failureMessage(thrown)
    const { error } = await store.recordFailure(truncateText(message, STORED_ERROR_LENGTH), attemptedAt)
    if (error) console.error('[exchange-rates] a failed refresh was not recorded:', error.message)
    return { ok: false, error: message }
  }
}

async function fetchPesoRate(currency: RateStore['currency']): Promise<FetchedRate> {
  const base = (process.env.FOREX_BASE_URL || 'https://open.er-api.com').replace(/\/$/, '')
  const answer = await requestProvider(`${base}/v6/latest/${currency}`, {
    headers: { Accept: 'application/json' },
  })
  if (!answer.ok) throw new Error(`Forex API HTTP ${answer.status}`)
  const { rates } = asRecord(JSON.parse(answer.text))
  // A missing rate becomes 0, which the next line rejects. Rounding comes first, so a rate like
  // 0.00004, which rounds to 0, is rejected too.
  const rate = roundToFourDecimals(pickNum(asRecord(rates).PHP) ?? 0)
  if (!(rate > 0 && Number.isFinite(rate))) throw new Error('Forex API returned an invalid PHP rate')
  return { rate, source: new URL(base).hostname }
}

/** Binary fractions may put the product just below a half, which must still round up. */
const roundToFourDecimals = (rate: number) => Math.round(Number((rate * 10_000).toPrecision(15))) / 10_000

/** Returns the active rate after a change. Ignores the saved `jpy_to_php`, which the result will replace. */
function activeRateAfter(stored: JpyRateSettings | null, change: Partial<JpyRateSettings>): number {
  // Later spreads win, so the change overrides what is saved. With 0.4 saved as manual and 0.37 as
  // fetched, switching the override on gives 0.4, and off gives 0.37.
  const unset = { manual_jpy_to_php: null, manual_override: false, auto_jpy_to_php: null }
  return resolveActiveJpyToPhp({ ...unset, ...stored, ...change, jpy_to_php: null })
}

export async function changeManualRate(
  { jpyToPhp, manualOverride }: { jpyToPhp?: number; manualOverride?: boolean },
  userId: string,
) {
  // Compares with undefined because `false` is a real change. A field left out is not written and
  // keeps its saved value.
  const change = {
    ...(jpyToPhp !== undefined && { manual_jpy_to_php: jpyToPhp }),
    ...(manualOverride !== undefined && { manual_override: manualOverride }),
  }
  await yenRow()
    .upsert({
      id: true,
      ...change,
      jpy_to_php: activeRateAfter(await fetchJpyRateSettings(), change),
      updated_at: new Date().toISOString(),
      updated_by: userId,
    })
    .throwOnError()
  return { ok: true }
}
