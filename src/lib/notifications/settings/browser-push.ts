import { VAPID_PUBLIC_KEY } from '@/lib/app/site'
import { messageOf } from '@/lib/base/message-of'
import { hasDeclinedPush, rememberDeclinedPush } from '@/lib/notifications/declined-push'
import { deletePushSubscription, savePushSubscription, updateNotificationPrefs } from '@/lib/push.functions'
import { bufToBase64, urlBase64ToUint8Array } from './base64url'

/**
 * Subscribes this browser and switches push on for the account. Throws errors that can be shown on the page.
 */
export async function enablePush(userId: string) {
  rememberDeclinedPush(userId, false)
  await subscribeBrowser()
  // The user may have switched push off in the meantime.
  if (!hasDeclinedPush(userId)) await updateNotificationPrefs({ data: { push_enabled: true } })
}

let pendingSubscribes: Promise<unknown> = Promise.resolve()

/** Subscribes this browser to the pushes of the signed-in account. */
export function subscribeBrowser(): Promise<void> {
  const subscribing = subscribeAndSave()
  pendingSubscribes = Promise.allSettled([pendingSubscribes, subscribing])
  return subscribing
}

async function subscribeAndSave() {
  if (VAPID_PUBLIC_KEY.length < 20) throw new Error('Server is missing a VAPID public key.')
  const subscription = await subscribeToPush().catch((error) => {
    throw new Error(explainRefusal(messageOf(error)))
  })
  await savePushSubscription({ data: subscription }).catch((error) => {
    throw new Error(`Saving subscription failed: ${messageOf(error) || 'unknown error'}`)
  })
}

/** Switches push off for the whole account, which also stops the pushes to its other browsers and phones. */
export async function disablePush(userId: string) {
  rememberDeclinedPush(userId, true)
  await unsubscribeBrowser()
  await updateNotificationPrefs({ data: { push_enabled: false } })
}

/** Stops pushes to this browser only. */
export async function unsubscribeBrowser() {
  // Pending requests would subscribe this browser again afterwards. They may never get a response, so this
  // stops waiting after two seconds, before a sign-out gives up on it.
  await Promise.race([pendingSubscribes, new Promise((resolve) => setTimeout(resolve, 2000))])
  const endpoint = await unsubscribeFromPush()
  if (endpoint) await deletePushSubscription({ data: { endpoint } })
}

async function subscribeToPush() {
  if ((await Notification.requestPermission()) !== 'granted')
    throw new Error('Notification permission denied.')
  const registration = await getRegistration()
  if (!registration) throw new Error('Service worker unavailable.')
  const { pushManager } = registration
  const subscription =
    (await pushManager.getSubscription()) ??
    (await pushManager.subscribe({
      userVisibleOnly: true,
      applicationServerKey: urlBase64ToUint8Array(VAPID_PUBLIC_KEY),
    }))
  // Edge on Android has no push service, but subscribes to this domain, which never exists.
  if (new URL(subscription.endpoint).hostname.endsWith('.invalid')) {
    await subscription.unsubscribe()
    throw new Error("This browser can't receive push notifications.")
  }
  const { endpoint, keys } = subscription.toJSON()
  return {
    endpoint: endpoint ?? subscription.endpoint,
    p256dh: keys?.p256dh ?? bufToBase64(subscription.getKey('p256dh')),
    auth: keys?.auth ?? bufToBase64(subscription.getKey('auth')),
    user_agent: navigator.userAgent ?? '',
  }
}

async function unsubscribeFromPush(): Promise<string | null> {
  const subscription = await (await getRegistration())?.pushManager.getSubscription()
  if (!subscription) return null
  const { endpoint } = subscription
  await subscription.unsubscribe()
  return endpoint
}

async function getRegistration(): Promise<ServiceWorkerRegistration | null> {
  if (!('serviceWorker' in navigator)) return null
  const { serviceWorker } = navigator
  const registration =
    (await serviceWorker.getRegistration('/')) ??
    (await serviceWorker.register('/sw.js', { scope: '/' }).catch((error) => {
      console.error('SW register failed', error)
      return null
    }))
  if (registration) await serviceWorker.ready
  return registration
}

/** Returns the error message for the page. Browsers word the first two errors differently. */
function explainRefusal(message: string): string {
  if (/permission/i.test(message)) return 'Permission denied for notifications.'
  if (/service worker/i.test(message)) return 'Service worker failed to register.'
  return message || 'Could not create push subscription.'
}
