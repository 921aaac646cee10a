import { useEffect } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { startServiceWorker } from '@/lib/app/pwa/service-worker'

export function ServiceWorkerRegistrar() {
  const userId = useAuth().user?.id
  useEffect(startServiceWorker, [])
  useEffect(() => {
    // Most users haven't allowed notifications, and so don't need the module.
    if (!userId || globalThis.Notification?.permission !== 'granted') return
    import('@/lib/notifications/resubscribe-device')
      .then(({ resubscribeDevice }) => resubscribeDevice(userId))
      .catch((error) => console.warn('[push] This device gets no pushes:', error))
  }, [userId])
  return null
}
