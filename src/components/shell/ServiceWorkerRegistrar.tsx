/*
 * Calls startServiceWorker after mounting, not on rerenders, and draws nothing.
 */
import { useEffect } from 'react'
import { startServiceWorker } from '@/lib/pwa/service-worker'

export function ServiceWorkerRegistrar() {
  useEffect(startServiceWorker, [])
  return null
}
