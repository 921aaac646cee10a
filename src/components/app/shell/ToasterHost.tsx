import { type ComponentType, useEffect, useState } from 'react'
import { doWithout } from '@/lib/base/optional-scripts'
import { provideToaster, reportToasterReady } from '@/lib/base/toast'

const AFTER_FIRST_SCREEN_MS = 5000

/** Holds the place of the toasts. Their module comes early, to be there when the connection or the build is gone. */
export function ToasterHost() {
  const [Toaster, setToaster] = useState<ComponentType>()

  useEffect(() => {
    if (Toaster) return reportToasterReady()
    const load = () => {
      import('@/components/ui/toaster').then(
        (module) => setToaster(() => module.Toaster),
        // The next touch or message tries again.
        doWithout,
      )
    }
    provideToaster(load)
    const timer = setTimeout(load, AFTER_FIRST_SCREEN_MS)
    window.addEventListener('pointerdown', load)
    window.addEventListener('keydown', load)
    return () => {
      clearTimeout(timer)
      window.removeEventListener('pointerdown', load)
      window.removeEventListener('keydown', load)
    }
  }, [Toaster])

  return Toaster && <Toaster />
}
