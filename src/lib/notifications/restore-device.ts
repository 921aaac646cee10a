import { supabase } from '@/lib/backend/supabase'
import { hasDeclinedPush } from './declined-push'
import { readPushDiagnostics } from './settings/push-diagnostics'

/**
 * Signing out gives the browser's subscription back, and signing in takes a new one for a member who has push on,
 * unless they have switched it off here. The user is asked nothing: without their permission, nothing happens.
 */
export async function restoreDevice(userId: string) {
  const { permission, isPreview, hasSub } = await readPushDiagnostics()
  if (permission !== 'granted' || isPreview || hasSub || hasDeclinedPush(userId)) return
  // Read here and not by the server function, which would make a row that stops the pushes to the member's phone.
  const prefs = supabase.from('notification_prefs').select('push_enabled').eq('user_id', userId)
  const { data } = await prefs.maybeSingle().throwOnError()
  if (data?.push_enabled) await (await import('./settings/browser-push')).subscribeBrowser()
}
