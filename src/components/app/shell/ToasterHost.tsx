import { type ComponentType, useEffect, useState } from 'react'
import { provideToaster, reportToasterReady } from '@/lib/base/toast'

const AFTER_FIRST_SCREEN_MS = 5000

/**
 * Renders the toasts. Their module is loaded early, so that toasts still work when the connection is lost, or
 * when a new release has removed the module.
 */
export function ToasterHost() {
  const [Toaster, setToaster] = useState<ComponentType>()

  useEffect(() => {
    if (Toaster) return reportToasterReady()
    const load = async () => {
      const { Toaster } = await import('@/components/ui/toaster')
      setToaster(() => Toaster)
    }
    // Loads the module before the first toast needs it, but not while offline, since some browsers cache a
    // failed import. If loading fails, the next tap, key press or toast retries it.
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
