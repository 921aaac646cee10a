import { createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { worded } from '@/lib/base/worded'
import { ListVariantInput, UpsertAlertsInput } from '@/lib/discovery/price-alerts/alert-schema'
import { countAlerts, readAlerts, replaceAlerts } from '@/lib/discovery/price-alerts/own-alerts.server'

export const upsertAlertsForVariant = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(worded(UpsertAlertsInput))
  .handler(({ data, context }) => replaceAlerts(data, context.supabase))

export const listAlertsForVariant = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(worded(ListVariantInput))
  .handler(({ data, context }) => readAlerts(data, context.supabase))

export const getAlertCountsByVariant = createServerFn({ method: 'GET' })
  .middleware([requireSupabaseAuth])
  .handler(async ({ context }) => ({ counts: await countAlerts(context.supabase) }))
