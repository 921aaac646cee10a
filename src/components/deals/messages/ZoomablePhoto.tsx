import { type PointerEvent, useRef } from 'react'
import { usePanAndZoom } from '@/components/ui/images/use-pan-and-zoom'
import { useWheel } from '@/components/ui/images/use-wheel'
import { cn } from '@/lib/base/cn'
import { fullQualityUrl } from '@/lib/base/images/image-urls'
import { usePictureCopy } from '@/lib/base/images/use-picture-copy'
import type { ChatPhoto } from '@/lib/deals/messages/photo-actions'

const MAX_SCALE = 6
const ZOOMED_ABOVE = 1.01
const DOUBLE_TAP_MS = 280
const DOUBLE_TAP_SCALE = 2.5
const SWIPE_PX = 60
const WHEEL_FACTOR = 0.005

type ZoomablePhotoProps = { photo: ChatPhoto; onSwipe: (step: 1 | -1) => void }

/**
 * A photo that zooms by pinch, wheel and double tap. A drag moves it while it is zoomed, and otherwise swipes
 * to another photo.
 */
export function ZoomablePhoto({ photo, onSwipe }: ZoomablePhotoProps) {
  const frame = useRef<HTMLDivElement>(null)
  const picture = useRef<HTMLImageElement>(null)
  const shown = usePictureCopy(photo.src, fullQualityUrl(photo.src))
  const lastTap = useRef(Number.NEGATIVE_INFINITY)
  const swipeStart = useRef<number | null>(null)
  const { view, isHeld, zoom, reset, pointerHandlers } = usePanAndZoom({
    frame,
    maxScale: MAX_SCALE,
    fitPicture: (size) =>
      picture.current ? { width: picture.current.offsetWidth, height: picture.current.offsetHeight } : size,
  })
  useWheel(frame, ({ deltaY }) => zoom((scale) => scale * (1 - deltaY * WHEEL_FACTOR)))
  const isZoomed = view.scale > ZOOMED_ABOVE

  function onPointerDown(event: PointerEvent<HTMLElement>) {
    pointerHandlers.onPointerDown(event)
    // A second finger starts a pinch, which is neither a swipe nor a tap.
    swipeStart.current = event.isPrimary && !isZoomed ? event.clientX : null
    if (!event.isPrimary) return

    const isDoubleTap = event.timeStamp - lastTap.current < DOUBLE_TAP_MS
    lastTap.current = isDoubleTap ? Number.NEGATIVE_INFINITY : event.timeStamp
    if (isDoubleTap && isZoomed) reset()
    else if (isDoubleTap) zoom(() => DOUBLE_TAP_SCALE)
  }

  function onPointerUp(event: PointerEvent<HTMLElement>) {
    pointerHandlers.onPointerUp(event)
    const travel = event.clientX - (swipeStart.current ?? event.clientX)
    swipeStart.current = null
    if (!isZoomed && Math.abs(travel) > SWIPE_PX) onSwipe(travel < 0 ? 1 : -1)
  }

  return (
    <div
      ref={frame}
      {...pointerHandlers}
      onPointerDown={onPointerDown}
      onPointerUp={onPointerUp}
      className={cn(
        'relative flex-1 overflow-hidden',
        isZoomed ? 'cursor-grab active:cursor-grabbing' : 'cursor-zoom-in',
      )}
    >
      <img
        ref={picture}
        {...shown}
        alt={photo.alt ?? ''}
        draggable={false}
        style={{ transform: `translate(${view.x}px, ${view.y}px) scale(${view.scale})` }}
        className={cn(
          'absolute inset-0 m-auto max-h-full max-w-full',
          !isHeld && 'transition-transform duration-120 ease-out',
        )}
      />
    </div>
  )
}
