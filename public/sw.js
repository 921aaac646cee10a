// Shows pushed notifications and opens what they are about. It listens to no fetches, not even to let them pass:
// every file comes from the network, so no old copy ever hides a new build.

/** Name it anew to clear the old caches once more in every browser. */
const CACHE_VERSION = 'holvane-sw-v2-pushonly'
const CLEANUP_MARKER_CACHE = 'holvane-sw-cleanup-marker'
const CLEANUP_MARKER_URL = `/__holvane_sw_cleanup__/${CACHE_VERSION}`

/** Names that a caching worker at this address gave its caches. */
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
      // A later message with the same tag takes the place of the earlier one; it has to ring all the same.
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

/** In a window of the app that is there already, else in a new one. */
async function showApp(url) {
  for (const client of await self.clients.matchAll({ type: 'window', includeUncontrolled: true })) {
    try {
      if (new URL(client.url).origin !== self.location.origin) continue
      await client.focus()
      await client.navigate?.(url).catch(() => {})
      return
    } catch {
      // This window cannot be brought to the front; the next one may.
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
    // Without the marker the caches are cleared again at the next activation, which harms nothing.
  }
  return false
}
