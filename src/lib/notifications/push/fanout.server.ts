import type { TablesInsert } from '@/lib/backend/database-types'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { isUuid } from '@/lib/base/is-uuid'
import { messageOf } from '@/lib/base/message-of'
import { categoryFor, URGENT_FCM_TYPES } from '../notification-kinds'
import { findReasonToSkip } from '../notification-prefs'
import { findBrowsers, pushToBrowsers, pushToPhones } from './fanout-devices.server'
import { readNotificationId, requireFanoutSecret } from './fanout-request.server'
import { EarlyAnswer, FanoutTrace, serializeError } from './fanout-trace'
import { buildPayload, type PushedNotification } from './push-payload'

/**
 * Delivers one saved notification to its recipient's browsers and, if it is urgent, phones. The database
 * calls this after every insert.
 */
export async function handlePushFanout(request: Request): Promise<Response> {
  const trace = new FanoutTrace()
  try {
    trace.step('request.received', {
      method: request.method,
      url: request.url,
      contentType: request.headers.get('content-type'),
      hasFanoutSecretHeader: request.headers.has('x-fanout-secret'),
    })
    trace.step('runtime.imports.ready', trace.debug.checks)
    requireFanoutSecret(trace, request)
    const notification = await findNotification(trace, await readNotificationId(trace, request))
    await respectPreferences(trace, notification)
    return trace.answer(200, { ok: true, ...(await deliver(trace, notification)) })
  } catch (error) {
    if (error instanceof EarlyAnswer) return error.response
    const { response } = trace.fail('handler.exception', 'push fanout failed', error)
    console.error('[push-fanout] uncaught exception', error)
    return response
  }
}

async function findNotification(trace: FanoutTrace, id: string): Promise<PushedNotification> {
  trace.step('notification.lookup.start', { notificationId: id })
  const { data, error } = isUuid(id)
    ? await supabaseAdmin
        .from('notifications')
        .select('id, user_id, type, title, body, link, listing_id, related_user_id')
        .eq('id', id)
        .maybeSingle()
    : { data: null, error: null }
  if (error)
    throw trace.fail('notification.lookup.failed', 'Notification lookup failed', error, { found: false })
  if (!data) {
    trace.step('notification.lookup.failed', { found: false, exception: null })
    throw trace.stop(404, { ok: false, error: 'Notification not found', exception: null })
  }
  trace.debug.notificationType = data.type
  trace.step('notification.lookup.ok', {
    notificationId: id,
    type: data.type,
    hasListingId: Boolean(data.listing_id),
    hasRelatedUserId: Boolean(data.related_user_id),
  })
  return data
}

async function respectPreferences(trace: FanoutTrace, { type, user_id }: PushedNotification) {
  const category = categoryFor(type)
  trace.step('prefs.lookup.start', { category })
  const { data, error } = await supabaseAdmin
    .from('notification_prefs')
    .select('*')
    .eq('user_id', user_id)
    .maybeSingle()
  if (error) throw trace.fail('prefs.lookup.failed', 'Preference lookup failed', error)
  const skipped = findReasonToSkip(type, data)
  if (!skipped) return
  if (skipped === 'push disabled') trace.step('prefs.push_disabled')
  else trace.step('prefs.category_disabled', { category })
  throw trace.stop(200, { ok: true, skipped })
}

async function deliver(trace: FanoutTrace, notification: PushedNotification) {
  const { id, user_id, type, title, link, listing_id } = notification
  const browsers = await findBrowsers(trace, user_id)
  const image = listing_id ? await findImage(trace, listing_id) : {}
  const payload = buildPayload(notification, image.url)
  await pushToBrowsers(trace, browsers, payload)

  const isUrgent = URGENT_FCM_TYPES.has(type)
  const fcmSent = isUrgent ? await pushToPhones(trace, notification, payload) : 0
  if (!isUrgent)
    trace.step('fcm.skipped', { type, reason: 'notification type not configured for urgent FCM fanout' })
  trace.step('fanout.completed', { webPushSent: browsers.length, fcmSent })

  await recordAttempt({
    notification_id: id,
    user_id,
    type,
    title,
    link,
    push_eligible: isUrgent,
    push_attempted: isUrgent,
    web_push_sent: browsers.length,
    fcm_sent: fcmSent,
    skipped_reason: isUrgent ? null : 'notification type not in URGENT_FCM_TYPES allowlist',
    image_lookup_error: image.error ?? null,
  })
  return { sent: browsers.length, fcm_sent: fcmSent, push_eligible: isUrgent }
}

/**
 * Finds a listing's picture. Returns errors instead of throwing, since the message can be sent without a
 * picture.
 */
async function findImage(trace: FanoutTrace, listingId: string): Promise<{ url?: string; error?: string }> {
  trace.step('listing.lookup.start', { listingId })
  try {
    const { data, error } = await supabaseAdmin
      .from('listings')
      .select('thumbnail_url')
      .eq('id', listingId)
      .maybeSingle()
    if (error) {
      trace.step('listing.lookup.failed', { exception: serializeError(error), nonBlocking: true })
      return { error: error.message || 'listing lookup error' }
    }
    const url = data?.thumbnail_url || undefined
    trace.step('listing.lookup.ok', { hasImage: Boolean(url) })
    return { url }
  } catch (error) {
    trace.step('listing.lookup.exception', { exception: serializeError(error), nonBlocking: true })
    return { error: messageOf(error) }
  }
}

/**
 * Records what was sent. An error doesn't change the response, because the messages have already been sent.
 */
async function recordAttempt(attempt: TablesInsert<'push_fanout_attempts'>) {
  try {
    await supabaseAdmin.from('push_fanout_attempts').insert(attempt).throwOnError()
  } catch (error) {
    console.error('[push-fanout] audit log insert failed', messageOf(error))
  }
}
