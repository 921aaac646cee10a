import { lazy, Suspense, useEffect, useSyncExternalStore } from 'react'
import { toaster } from '@/lib/toast'

const Toaster = lazy(async () => ({ default: (await import('@/components/ui/toaster')).Toaster }))

/** Holds the place of the toasts; see `toast` for when they load. */
export function ToasterHost() {
  const isWanted = useSyncExternalStore(toaster.subscribe, toaster.isWanted, () => false)
  useEffect(() => {
    const events = ['pointerdown', 'keydown'] as const
    for (const event of events) window.addEventListener(event, toaster.open, { once: true, capture: true })
    return () => {
      for (const event of events) window.removeEventListener(event, toaster.open, { capture: true })
    }
  }, [])
  if (!isWanted) return null
  return (
    <Suspense>
      <Toaster />
      <ReadySignal />
    </Suspense>
  )
}

/** Its effect runs right after the toaster's own, which from then on hears every message. */
function ReadySignal() {
  useEffect(toaster.markReady, [])
  return null
}
