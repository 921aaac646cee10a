import type { Tables } from '@/lib/backend/database-types'
import { truncateText } from '@/lib/base/truncate-text'
import { tagFor } from '../notification-kinds'

/** One message, as the service worker and the phone app read it. */
export type PushPayload = {
  title: string
  body?: string
  url?: string
  icon?: string
  image?: string
  tag?: string
  data?: Record<string, string>
}

export type PushedNotification = Omit<Tables<'notifications'>, 'read_at' | 'created_at'>

export function buildPayload(notification: PushedNotification, image?: string): PushPayload {
  const { id, type, title, body, link, listing_id: listingId, related_user_id: relatedUserId } = notification
  const url = link || '/'
  // An auction has no listing, but its link tells it from others.
  const subject = listingId ?? (link?.startsWith('/auctions/') ? link : null)
  return {
    title,
    body: body ?? undefined,
    url,
    icon: '/icon-192.png',
    image,
    tag: tagFor(type, subject, relatedUserId),
    data: {
      type,
      notificationId: id,
      url,
      ...(listingId && { listingId }),
      ...(relatedUserId && { relatedUserId }),
    },
  }
}

/** Shortens the body until the message has at most `maxBytes` as JSON. Never splits a character. */
export function shortenToFit(payload: PushPayload, maxBytes: number): PushPayload {
  const fits = (message: PushPayload) => new TextEncoder().encode(JSON.stringify(message)).length <= maxBytes
  const { body } = payload
  if (!body || fits(payload)) return payload
  const cutTo = (length: number) => ({ ...payload, body: `${truncateText(body, length)}…` })
  let fitting = 0
  let tooLong = body.length
  while (tooLong - fitting > 1) {
    const middle = Math.floor((fitting + tooLong) / 2)
    if (fits(cutTo(middle))) fitting = middle
    else tooLong = middle
  }
  return cutTo(fitting)
}
