import type { BackendClient } from '@/lib/backend/supabase'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { messageOf } from '@/lib/base/message-of'
import { startOfToken } from '../device-previews'
import { sendFcmTo } from '../push/fcm.server'

const DIRECT_TEST = {
  title: 'Holvane direct FCM test',
  body: 'Bypassed notifications table. If you see this, FCM works.',
  url: '/debug/push',
  tag: 'direct-fcm-test',
}
const FANOUT_TEST = {
  type: 'message',
  title: 'Holvane fanout diagnostic',
  body: 'Inserted from /debug/push diagnostic.',
  link: '/debug/push',
}
const FANOUT_TIME_LIMIT = 60_000

const now = () => new Date().toISOString()

/**
 * Sends a test message directly to the user's phones, without a notification and whatever their preferences.
 * Changes no data: even tokens that are gone stay active.
 */
export async function testPhonesDirectly(userId: string) {
  const startedAt = now()
  const { data: phones, error } = await supabaseAdmin
    .from('user_push_tokens')
    .select('token, platform')
    .match({ user_id: userId, is_active: true })
  if (error) {
    return {
      ok: false,
      startedAt,
      userId,
      tokensFound: 0,
      error: `tokens query failed: ${error.message}`,
      attempts: [],
    }
  }
  const attempts = []
  for (const { token, platform } of phones) {
    attempts.push({ tokenPreview: startOfToken(token), platform, ...(await sendFcmTo(token, DIRECT_TEST)) })
  }
  const ok = attempts.some((attempt) => attempt.ok)
  return { ok, startedAt, finishedAt: now(), userId, tokensFound: phones.length, attempts }
}

/**
 * Adds a notification and calls the fan-out the way the database does. The database calls it too, so the
 * message is sent twice.
 */
export async function testFanout({ supabase, userId }: { supabase: BackendClient; userId: string }) {
  const startedAt = now()
  // Inserts as the caller, so that the database's limit on test notifications applies.
  const inserted = await supabase
    .from('notifications')
    .insert({ user_id: userId, ...FANOUT_TEST })
    .select('id')
    .single()
  if (inserted.error) return { ok: false, startedAt, error: `insert failed: ${inserted.error.message}` }
  const notificationId = inserted.data.id

  const { data: settings } = await supabaseAdmin
    .from('app_settings')
    .select('key, value')
    .in('key', ['push_fanout_url', 'push_fanout_secret'])
  const read = (wanted: string) => settings?.find(({ key }) => key === wanted)?.value || null
  const fanoutUrl = read('push_fanout_url')
  const secret = read('push_fanout_secret')
  if (!fanoutUrl || !secret) {
    const error = 'app_settings missing push_fanout_url or push_fanout_secret'
    return { ok: false, startedAt, notificationId, fanoutUrl, error }
  }

  const { ok, ...outcome } = await callFanout(fanoutUrl, secret, notificationId)
  return { ok, startedAt, finishedAt: now(), notificationId, fanoutUrl, ...outcome }
}

async function callFanout(url: string, secret: string, notificationId: string) {
  try {
    const answer = await fetch(url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'x-fanout-secret': secret },
      body: JSON.stringify({ notification_id: notificationId }),
      signal: AbortSignal.timeout(FANOUT_TIME_LIMIT),
    })
    return {
      ok: answer.ok,
      status: answer.status,
      body: (await answer.text()).slice(0, 1000),
      fetchError: null,
    }
  } catch (error) {
    // If the header is malformed, the error quotes its value, which is the secret.
    return { ok: false, status: 0, body: '', fetchError: messageOf(error).replaceAll(secret.trim(), '***') }
  }
}
