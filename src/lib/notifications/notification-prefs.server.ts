import type { Caller } from '@/lib/backend/caller'
import { DEFAULT_NOTIFICATION_PREFS, type NotificationPrefs, type PrefSwitches } from './notification-prefs'

/** Adds a row with the defaults, unless there is one already or another request adds it concurrently. */
export function addDefaultPrefs({ supabase, userId }: Caller) {
  return supabase
    .from('notification_prefs')
    .upsert(
      { user_id: userId, ...DEFAULT_NOTIFICATION_PREFS },
      { onConflict: 'user_id', ignoreDuplicates: true },
    )
}

export async function readOrMakePrefs(caller: Caller): Promise<NotificationPrefs> {
  const own = () => caller.supabase.from('notification_prefs').select('*').eq('user_id', caller.userId)
  const { data } = await own().maybeSingle().throwOnError()
  if (data) return data
  await addDefaultPrefs(caller).throwOnError()
  return (await own().single().throwOnError()).data
}

/** Writes only the given switches, so that two quick changes both count. A new row has all others off. */
export async function changePrefs({ supabase, userId }: Caller, switches: Partial<PrefSwitches>) {
  const { data } = await supabase
    .from('notification_prefs')
    .upsert({ ...switches, user_id: userId, updated_at: new Date().toISOString() }, { onConflict: 'user_id' })
    .select('*')
    .maybeSingle()
    .throwOnError()
  if (!data) throw new Error('Preference save returned no data.')
  return { ok: true, prefs: data }
}
