import { RotateCcwIcon, XIcon, ZoomInIcon, ZoomOutIcon } from 'lucide-react'
import * as Dialog from 'radix-ui/dialog'
import { type KeyboardEvent, type MouseEvent, useRef, useState } from 'react'
import { IconButton } from '@/components/ui/icon-button'
import { useReturnFocus } from '@/components/ui/use-return-focus'
import { cn } from '@/lib/base/cn'
import { fullQualityUrl, lqipUrl } from '@/lib/base/images/image-urls'
import { usePanAndZoom } from './use-pan-and-zoom'
import { useWheel } from './use-wheel'

const STEP = 0.5
const DOUBLE_TAP_SCALE = 2.5
const DOUBLE_TAP_MS = 300
const WHEEL_FACTOR = 0.0025

type ZoomLightboxProps = {
  /** The public URL of a stored photo. For another photo, change the component's `key`. */
  src: string
  alt: string
  onClose: () => void
}

/** Shows one photo full screen, with a zoom of up to five times its size. */
export function ZoomLightbox({ src, alt, onClose }: ZoomLightboxProps) {
  const frame = useRef<HTMLDivElement>(null)
  const { view, isHeld, zoom, panByKey, reset, wasDragged, pointerHandlers } = usePanAndZoom({
    frame,
    pinchAboutFingers: true,
  })
  const [isLoaded, setIsLoaded] = useState(false)
  const lastTap = useRef(0)
  const returnFocus = useReturnFocus()
  useWheel(frame, (event) =>
    zoom((scale) => scale * (1 - 2 * event.deltaY * WHEEL_FACTOR), { x: event.clientX, y: event.clientY }),
  )

  function toggleOnDoubleTap(event: MouseEvent) {
    if (wasDragged()) return
    const isDoubleTap = event.timeStamp - lastTap.current < DOUBLE_TAP_MS
    lastTap.current = event.timeStamp
    if (!isDoubleTap) return
    if (view.scale > 1) reset()
    else zoom(() => DOUBLE_TAP_SCALE, { x: event.clientX, y: event.clientY })
  }

  function closeOnBackground(event: MouseEvent) {
    // React events bubble to the component that opened the lightbox, which may be clickable as a whole.
    event.stopPropagation()
    // A drag that ends on the background doesn't count: its click goes to the picture, which has captured the
    // pointer.
    if (event.target === event.currentTarget && view.scale === 1) onClose()
  }

  function onKeyDown(event: KeyboardEvent) {
    panByKey(event)
    const { key } = event
    if (key === '+' || key === '=') zoom((scale) => scale + STEP)
    if (key === '-') zoom((scale) => scale - STEP)
    if (key === '0') reset()
  }

  const pictureClass = 'absolute inset-0 m-auto size-full max-h-[95dvh] max-w-[95vw] object-contain'
  return (
    <Dialog.Root open onOpenChange={(isOpen) => !isOpen && onClose()}>
      <Dialog.Portal>
        {/* The overlay is what keeps the page below from scrolling. */}
        <Dialog.Overlay />
        <Dialog.Content
          aria-modal
          aria-describedby={undefined}
          className="fixed inset-0 z-50 animate-fade-in touch-none select-none overflow-hidden bg-black/95 outline-none"
          onClick={closeOnBackground}
          onKeyDown={onKeyDown}
          {...returnFocus}
        >
          <Dialog.Title className="sr-only">{alt || 'Photo'}</Dialog.Title>
          <div
            ref={frame}
            className={cn(
              'absolute inset-4',
              view.scale > 1 ? 'cursor-grab active:cursor-grabbing' : 'cursor-zoom-in',
            )}
            {...pointerHandlers}
          >
            {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: the keyboard has + and − */}
            <div
              onClick={toggleOnDoubleTap}
              className={cn('size-full', !isHeld && 'transition-transform duration-150 ease-out')}
              style={{ transform: `translate(${view.x}px, ${view.y}px) scale(${view.scale})` }}
            >
              {!isLoaded && (
                <img src={lqipUrl(src) ?? src} alt="" className={cn(pictureClass, 'blur-[18px]')} />
              )}
              <img
                src={fullQualityUrl(src) ?? src}
                alt={alt}
                fetchPriority="high"
                draggable={false}
                onLoad={() => setIsLoaded(true)}
                onError={() => setIsLoaded(true)}
                className={cn(
                  pictureClass,
                  !isLoaded && 'opacity-0',
                  view.scale > 1.5 && '[image-rendering:crisp-edges]',
                )}
              />
            </div>
          </div>
          <div className="absolute top-0 right-0 m-2 flex items-center rounded-md bg-raised/90 pt-safe-0">
            <output className="min-w-16 pl-3 text-center text-sm tabular-nums">
              {Math.round(view.scale * 100)}%
            </output>
            <IconButton label="Zoom out" onClick={() => zoom((scale) => scale - STEP)}>
              <ZoomOutIcon />
            </IconButton>
            <IconButton label="Zoom in" onClick={() => zoom((scale) => scale + STEP)}>
              <ZoomInIcon />
            </IconButton>
            <IconButton label="Reset zoom" onClick={reset}>
              <RotateCcwIcon />
            </IconButton>
            <IconButton label="Close zoom" onClick={onClose}>
              <XIcon />
            </IconButton>
          </div>
          <p className="pointer-events-none absolute inset-x-0 bottom-4 mx-auto hidden w-fit rounded-full bg-black/75 px-3 py-1 text-ink-soft text-xs md:block">
            Scroll to zoom · Drag to pan · Double-click to toggle · Esc to close
          </p>
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}
