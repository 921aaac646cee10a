import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { endpointHost, previewToken } from '../device-previews'
import type { FanoutTrace } from './fanout-trace'
import { sendFcmTo } from './fcm.server'
import { type BrowserSubscription, sendPushTo } from './push.server'
import type { PushedNotification, PushPayload } from './push-payload'

export async function findBrowsers(trace: FanoutTrace, userId: string): Promise<BrowserSubscription[]> {
  trace.step('webpush.lookup.start')
  const { data, error } = await supabaseAdmin
    .from('push_subscriptions')
    .select('endpoint, p256dh, auth')
    .eq('user_id', userId)
  if (error) throw trace.fail('webpush.lookup.failed', 'Web push subscription lookup failed', error)
  trace.debug.webPushSubscriptionCount = data.length
  trace.step('webpush.lookup.ok', { count: data.length })
  return data
}

/** Sends to all browsers concurrently, since any may be slow, and deletes the subscriptions that are gone. */
export async function pushToBrowsers(
  trace: FanoutTrace,
  browsers: BrowserSubscription[],
  payload: PushPayload,
) {
  const gone: string[] = []
  const push = async (browser: BrowserSubscription) => {
    const device = { endpointHost: endpointHost(browser.endpoint) }
    trace.step('sendPushTo.start', device)
    const result = await sendPushTo(browser, payload)
    trace.step('sendPushTo.result', { ...device, ...result })
    if (!result.ok && result.gone) gone.push(browser.endpoint)
  }
  await Promise.all(browsers.map(push))
  if (gone.length === 0) return

  trace.step('webpush.prune.start', { count: gone.length })
  // Deletes them one by one. Endpoints come from clients, and in a list their quotes and commas could match
  // other rows.
  for (const endpoint of gone) {
    const { error } = await supabaseAdmin.from('push_subscriptions').delete().eq('endpoint', endpoint)
    if (error)
      throw trace.fail('webpush.prune.failed', 'Failed to prune expired web push subscriptions', error)
  }
}

/** Sends to all active phones and deactivates tokens that are gone. Returns how many sends succeeded. */
export async function pushToPhones(
  trace: FanoutTrace,
  { type, user_id }: PushedNotification,
  { icon: _forBrowsers, ...payload }: PushPayload,
): Promise<number> {
  trace.step('fcm.lookup.start', { type })
  const { data: phones, error } = await supabaseAdmin
    .from('user_push_tokens')
    .select('token, platform')
    .match({ user_id, is_active: true })
  if (error) throw trace.fail('fcm.lookup.failed', 'FCM token lookup failed', error)
  trace.debug.fcmTokenCount = phones.length
  trace.step('fcm.lookup.ok', { count: phones.length })

  let accepted = 0
  const gone: string[] = []
  for (const { token, platform } of phones) {
    const device = { token: previewToken(token), platform }
    trace.step('sendFcmTo.start', device)
    const result = await sendFcmTo(token, payload)
    trace.step('sendFcmTo.result', { ...device, ...result })
    if (result.ok) accepted++
    if (result.gone) gone.push(token)
  }
  if (gone.length > 0) await deactivateTokens(trace, gone)
  return accepted
}

async function deactivateTokens(trace: FanoutTrace, tokens: string[]) {
  trace.step('fcm.prune.start', { count: tokens.length })
  const change = { is_active: false, updated_at: new Date().toISOString() }
  for (const token of tokens) {
    const { error } = await supabaseAdmin.from('user_push_tokens').update(change).eq('token', token)
    if (error) throw trace.fail('fcm.prune.failed', 'Failed to prune invalid FCM tokens', error)
  }
}
