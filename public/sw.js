// Shows push notifications, and opens the pages that they are about. It has no `fetch` listener, not even one
// that lets requests pass: every file comes from the network, so no old copy ever hides a new build.

/** Change this name to clear the old caches once more in every browser. */
const CACHE_VERSION = 'holvane-sw-v2-pushonly'
const CLEANUP_MARKER_CACHE = 'holvane-sw-cleanup-marker'
const CLEANUP_MARKER_URL = `/__holvane_sw_cleanup__/${CACHE_VERSION}`

/** Cache names of an earlier service worker at this URL, which cached files. */
const OLD_CACHE = /workbox|precache|runtime-|googleAnalytics/i

self.addEventListener('install', () => self.skipWaiting())

self.addEventListener('activate', (event) => {
  event.waitUntil(deleteOldCachesOnce().then(() => self.clients.claim()))
})

self.addEventListener('push', (event) => {
  const { title, body, icon, image, tag, url } = readPayload(event.data)
  event.waitUntil(
    self.registration.showNotification(title || 'Holvane', {
      body: body || '',
      icon: icon || '/icon-192.png',
      badge: '/icon-192.png',
      image: image || undefined,
      tag: tag || undefined,
      // A notification replaces an earlier one with the same tag, but should alert the user again.
      renotify: Boolean(tag),
      data: { url: url || '/', tag: tag || null },
      requireInteraction: false,
      vibrate: [80, 40, 80],
    }),
  )
})

self.addEventListener('notificationclick', (event) => {
  event.notification.close()
  event.waitUntil(showApp(event.notification.data?.url || '/'))
})

function readPayload(data) {
  if (!data) return {}
  try {
    return data.json() ?? {}
  } catch {
    return { title: 'Holvane', body: data.text() }
  }
}

/** Opens the URL in an existing window of the app, else in a new one. */
async function showApp(url) {
  for (const client of await self.clients.matchAll({ type: 'window', includeUncontrolled: true })) {
    try {
      if (new URL(client.url).origin !== self.location.origin) continue
      await client.focus()
      await client.navigate?.(url).catch(() => {})
      return
    } catch {
      // This window can't be focused, but another one may be.
    }
  }
  await self.clients.openWindow(url)
}

async function deleteOldCachesOnce() {
  if (await wasCleaned()) return
  const names = await caches.keys().catch(() => [])
  const old = names.filter((name) => name !== CLEANUP_MARKER_CACHE && OLD_CACHE.test(name))
  await Promise.allSettled(old.map((name) => caches.delete(name)))
}

async function wasCleaned() {
  try {
    const marker = await caches.open(CLEANUP_MARKER_CACHE)
    if (await marker.match(CLEANUP_MARKER_URL)) return true
    await marker.put(CLEANUP_MARKER_URL, new Response('ok'))
  } catch {
    // Without the marker, the caches are cleared again at the next activation, which does no harm.
  }
  return false
}
