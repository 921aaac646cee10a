import { useEffect } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { startServiceWorker } from '@/lib/app/pwa/service-worker'
import { restoreDevice } from '@/lib/notifications/restore-device'

export function ServiceWorkerRegistrar() {
  const userId = useAuth().user?.id
  useEffect(startServiceWorker, [])
  useEffect(() => {
    if (userId) void restoreDevice(userId)
  }, [userId])
  return null
}
