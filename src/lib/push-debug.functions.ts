import { createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { testFanout, testPhonesDirectly } from '@/lib/notifications/push-debug/push-tests.server'

export const sendDirectFcmTest = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => testPhonesDirectly(context.userId))

export const runFanoutDiagnostic = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .handler(({ context }) => testFanout(context))
