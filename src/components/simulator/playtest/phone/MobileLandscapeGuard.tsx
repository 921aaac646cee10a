/*
 * Covers the screen with a request to turn the phone, and tries once, when it appears, to lock the
 * orientation to landscape. "Play upright" only stores a preference; the dialog has no state of
 * its own to close it, so it stays until its parent stops rendering it.
 */
import { RotateCwSquareIcon } from 'lucide-react'
import { useEffect, useId } from 'react'
import { Button } from '@/components/ui/button'
import { Caption } from '../controls/Caption'
import { useDispatch } from '../playtest-context'

/**
 * `lock` is optional because some browsers have the orientation object but not this method.
 */
type LockableOrientation = { lock?: (orientation: 'landscape') => Promise<void> }

export function MobileLandscapeGuard() {
  const titleId = useId()
  const dispatch = useDispatch()
  useEffect(() => {
    // Either the object or its `lock` may be missing. Optional chaining then skips the whole call,
    // including the `catch`, so nothing is thrown.
    const orientation = screen.orientation as LockableOrientation | undefined
    // Most browsers refuse this outside full screen. The text then asks the player to turn the phone
    orientation?.lock?.('landscape').catch(() => {})
  }, [])
  return (
    <div
      role="dialog"
      aria-modal
      aria-labelledby={titleId}
      data-pt-mobile-guard="true"
      data-pt-interactive="true"
      className="fixed inset-0 z-45 flex flex-col items-center justify-center gap-3 bg-ground px-8 pt-safe-4 pb-safe-4 text-center"
    >
      <RotateCwSquareIcon aria-hidden className="size-16 animate-pulse text-gold" strokeWidth={1.5} />
      <h1 id={titleId}>Rotate Device</h1>
      <p className="max-w-xs text-ink-soft">
        Landscape mode is required for Holvane Mobile Match. Please rotate your device to continue.
      </p>
      <Button className="mt-2" onClick={() => dispatch({ type: 'setPreferences', playsUpright: true })}>
        Play upright
      </Button>
      <Caption className="mt-3">Mobile Match Mode · V3</Caption>
    </div>
  )
}
