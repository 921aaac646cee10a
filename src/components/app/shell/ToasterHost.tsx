import { type ComponentType, useEffect, useState } from 'react'
import { provideToaster, reportToasterReady } from '@/lib/base/toast'

const AFTER_FIRST_SCREEN_MS = 5000

/** Holds the place of the toasts. Their module comes early, to be there when the connection or the build is gone. */
export function ToasterHost() {
  const [Toaster, setToaster] = useState<ComponentType>()

  useEffect(() => {
    if (Toaster) return reportToasterReady()
    const load = async () => {
      const { Toaster } = await import('@/components/ui/toaster')
      setToaster(() => Toaster)
    }
    // The next touch or message tries again. Not without a connection: some browsers would remember that it failed.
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
