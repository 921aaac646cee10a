/*
 * Publishes the reading, replacing and counting of price alerts as server functions. Each handler
 * passes on the Supabase client that `requireSupabaseAuth` puts into the context, so the queries
 * run with that client and not with one created here.
 */
import { createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { parseInput } from '@/lib/base/parse-input'
import { ListVariantInput, UpsertAlertsInput } from '@/lib/discovery/price-alerts/alert-schema'
import { countAlerts, readAlerts, replaceAlerts } from '@/lib/discovery/price-alerts/own-alerts.server'

export const upsertAlertsForVariant = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(UpsertAlertsInput))
  .handler(({ data, context }) => replaceAlerts(data, context.supabase))

export const listAlertsForVariant = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(parseInput(ListVariantInput))
  .handler(({ data, context }) => readAlerts(data, context.supabase))

/**
 * The counts are wrapped in an object, so callers read `counts` from the result.
 */
export const getAlertCountsByVariant = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(async ({ context }) => ({ counts: await countAlerts(context.supabase) }))
