/*
 * Runs the price alerts of all users in three steps: read the enabled rules, judge them by
 * variant, and record the verdicts in batches. It uses the admin client, because the rules belong
 * to many owners. Each step has its own fallback, so a failure is logged and the run still returns
 * its counts.
 */
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { groupBy } from '@/lib/base/group-by'
import { readJpyToPhpOrFallback } from '@/lib/catalogue/exchange-rates/exchange-rates.server'
import { type AlertRule, type VariantColumns, variantKeyOf } from './alert-rule'
import { evaluateAlert, type Verdict } from './evaluate-alert'

const VERDICTS_PER_WRITE = 500

type JudgedRule = Verdict & { rule: AlertRule }

/**
 * Checks every enabled rule against its price history, and sends the notifications. Errors are logged and
 * leave the rules unchanged, so the next run retries them.
 */
export async function evaluateAllPriceAlerts(): Promise<{ evaluated: number; triggered: number }> {
  const rules = await readRules().catch(logFailure('load failed', []))
  if (rules.length === 0) return { evaluated: 0, triggered: 0 }

  const verdicts = await judgeRules(rules).catch(logFailure('history load failed', []))
  let triggered = 0
  // With 1,200 verdicts the batches hold 500, 500 and 200. A batch that fails adds 0 to the count,
  // and the following ones are still written.
  for (let start = 0; start < verdicts.length; start += VERDICTS_PER_WRITE) {
    const batch = verdicts.slice(start, start + VERDICTS_PER_WRITE)
    triggered += await recordVerdicts(batch).catch(logFailure('notify insert failed', 0))
  }
  // `evaluated` counts the rules that were loaded, even if judging them failed.
  return { evaluated: rules.length, triggered }
}

const readRules = () =>
  readAll(() => supabaseAdmin.from('card_price_alerts').select('*').eq('enabled', true).order('id'))

/** Judges the rules, one variant after the other, so that only one price history is in memory at a time. */
async function judgeRules(rules: AlertRule[]): Promise<JudgedRule[]> {
  // Rate and time are read once, so that all rules of a run are judged by the same values.
  const rate = await readJpyToPhpOrFallback()
  const now = Date.now()
  const verdicts: JudgedRule[] = []
  for (const rulesOfVariant of groupBy(rules, variantKeyOf).values()) {
    // A group has at least one rule, and its rules share the columns that select the history. If
    // this read fails, the verdicts gathered so far are dropped as well, because the error leaves
    // the function.
    const history = await readHistory(rulesOfVariant[0]!)
    for (const rule of rulesOfVariant) {
      const verdict = evaluateAlert(rule, { history, rate, now })
      if (verdict) verdicts.push({ rule, ...verdict })
    }
  }
  return verdicts
}

/**
 * The order is essential: `evaluateAlert` takes the last point as the current price. The id
 * settles the order of points with the same time.
 */
const readHistory = ({ card_code, rarity_section, variant_index }: VariantColumns) =>
  readAll(() =>
    supabaseAdmin
      .rpc('one_piece_price_points', { _codes: [card_code] })
      .select('captured_at, price_yen')
      .match({ rarity_section, variant_index })
      .order('captured_at')
      .order('id'),
  )

/**
 * Verdicts that only rearm a rule are passed on too, since their state must be stored.
 */
async function recordVerdicts(verdicts: JudgedRule[]): Promise<number> {
  return (await supabaseAdmin.rpc('record_alert_verdicts', { _verdicts: verdicts }).throwOnError()).data
}

function logFailure<Fallback>(what: string, fallback: Fallback) {
  return (error: Error) => {
    console.error(`[price-alerts] ${what}`, error.message)
    return fallback
  }
}
