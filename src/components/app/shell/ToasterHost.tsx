import { type ComponentType, useEffect, useState } from 'react'
import { provideToaster, reportToasterReady } from '@/lib/base/toast'

const AFTER_FIRST_SCREEN_MS = 5000

/**
 * Renders the toasts. Their module is loaded ahead, so that they can still report a lost connection, or a new
 * release that has removed the module.
 */
export function ToasterHost() {
  const [Toaster, setToaster] = useState<ComponentType>()

  useEffect(() => {
    if (Toaster) return reportToasterReady()
    const load = async () => {
      const { Toaster } = await import('@/components/ui/toaster')
      setToaster(() => Toaster)
    }
    // After a failure, the next touch, key or toast retries. Not while offline: some browsers cache a failed
    // import.
    const loadAhead = () => void (navigator.onLine && load().catch(() => {}))
    provideToaster(load)
    const timer = setTimeout(loadAhead, AFTER_FIRST_SCREEN_MS)
    window.addEventListener('pointerdown', loadAhead)
    window.addEventListener('keydown', loadAhead)
    return () => {
      clearTimeout(timer)
      window.removeEventListener('pointerdown', loadAhead)
      window.removeEventListener('keydown', loadAhead)
    }
  }, [Toaster])

  return Toaster && <Toaster />
}
