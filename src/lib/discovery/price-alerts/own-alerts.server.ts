/*
 * Replaces, lists and counts the alert rules of the calling user. The inputs are the parsed
 * outputs of the schemas, so defaults are already filled in. Database errors are thrown to the
 * caller.
 */
import type { z } from 'zod'
import { readAll } from '@/lib/backend/read-all'
import type { BackendClient } from '@/lib/backend/supabase'
import { groupBy } from '@/lib/base/group-by'
import { variantKeyOf } from './alert-rule'
import type { ListVariantInput, UpsertAlertsInput } from './alert-schema'

// `client` acts as the caller, and RLS limits it to the caller's own alert rules.

export async function replaceAlerts(input: z.output<typeof UpsertAlertsInput>, client: BackendClient) {
  // The whole list goes to the database in one call. A `null` watch id becomes `undefined`, which
  // JSON leaves out, so the argument is not sent.
  await client
    .rpc('replace_price_alerts', {
      _card_code: input.cardCode,
      _rarity_section: input.raritySection,
      _variant_index: input.variantIndex,
      _alerts: input.alerts,
      _watch_id: input.watchId ?? undefined,
    })
    .throwOnError()
  return { ok: true }
}

export async function readAlerts(variant: z.output<typeof ListVariantInput>, client: BackendClient) {
  // Code and section are matched in upper case, so "op01-001" finds the rules of "OP01-001".
  // Disabled rules are returned too.
  const { data } = await client
    .from('card_price_alerts')
    .select('id, alert_type, currency, threshold_amount, move_pct, enabled, last_triggered_at')
    .eq('card_code', variant.cardCode.toUpperCase())
    .eq('rarity_section', variant.raritySection.toUpperCase())
    .eq('variant_index', variant.variantIndex)
    .order('created_at')
    .throwOnError()
  return { alerts: data }
}

/** Returns the number of enabled rules for each variant, by its key. */
export async function countAlerts(client: BackendClient): Promise<Record<string, number>> {
  const rules = await readAll(() =>
    client
      .from('card_price_alerts')
      .select('card_code, rarity_section, variant_index')
      .eq('enabled', true)
      .order('id'),
  )
  // A variant without enabled rules has no entry, so looking it up gives `undefined` rather than
  // 0.
  return Object.fromEntries([...groupBy(rules, variantKeyOf)].map(([key, group]) => [key, group.length]))
}
