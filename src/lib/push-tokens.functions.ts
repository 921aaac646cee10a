import { createServerFn } from '@tanstack/react-start'
import { requireSupabaseAuth } from '@/lib/accounts/auth/require-supabase-auth'
import { phoneSchema, tokenSchema } from '@/lib/notifications/push/device-schema'
import { deactivatePhone, savePhone } from '@/lib/notifications/push/devices.server'

export const registerPushToken = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(phoneSchema)
  .handler(({ data, context }) => savePhone(context.userId, data, context.claims.session_id))

export const deactivatePushToken = createServerFn({ method: 'POST' })
  .middleware([requireSupabaseAuth])
  .validator(tokenSchema)
  .handler(({ data, context }) => deactivatePhone(context.userId, data.token))
