import { supabase } from '@/lib/backend/supabase'
import { hasDeclinedPush } from './declined-push'
import { readPushDiagnostics } from './settings/push-diagnostics'

/**
 * Saves the browser's push subscription again whenever a member with push on opens the app, because a saved
 * subscription ends with its session. Does nothing if they have switched push off in this browser. Never
 * prompts for permission.
 */
export async function resubscribeDevice(userId: string) {
  const { permission, isPreview } = await readPushDiagnostics()
  if (permission !== 'granted' || isPreview) return
  // Reads the table directly: for a member without preferences, the server function would add a row with push
  // off, which ends the pushes to their phone.
  const prefs = supabase.from('notification_prefs').select('push_enabled').eq('user_id', userId)
  const { data } = await prefs.maybeSingle().throwOnError()
  if (!data?.push_enabled) return
  const { subscribeBrowser } = await import('./settings/browser-push')
  // Checked last, because the member may have clicked "Disable" by now, or somebody else may have signed in.
  const { session } = (await supabase.auth.getSession()).data
  if (session?.user.id === userId && !hasDeclinedPush(userId)) await subscribeBrowser()
}
