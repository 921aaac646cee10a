import { useEffect } from 'react'
import { startServiceWorker } from '@/lib/app/pwa/service-worker'

export function ServiceWorkerRegistrar() {
  useEffect(startServiceWorker, [])
  return null
}
