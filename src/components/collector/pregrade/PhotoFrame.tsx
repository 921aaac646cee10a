import { type ComponentProps, type CSSProperties, useState } from 'react'
import { cn } from '@/lib/base/cn'
import type { CenteringGuides } from '@/lib/collector/pregrade/borders/centering'
import { RESTING_VIEW, type View } from '@/lib/collector/pregrade/borders/gestures'
import { LAYERS, type Layer } from '@/lib/collector/pregrade/borders/snapping'
import { boxInside, boxToScreen } from '@/lib/collector/pregrade/borders/spaces'

type PhotoFrameProps = ComponentProps<'div'> & { src: string; alt: string; view?: View }

/**
 * A frame with the photo's own aspect ratio, so that relative positions in the frame and in the photo are the
 * same.
 */
export function PhotoFrame({
  src,
  alt,
  view = RESTING_VIEW,
  className,
  children,
  ...props
}: PhotoFrameProps) {
  const [aspectRatio, setAspectRatio] = useState(3 / 4)
  const { zoom, pan } = view
  return (
    <div
      className={cn('relative mx-auto w-full select-none overflow-clip rounded-sm bg-black', className)}
      // Limits the height through the width, so that a tall photo leaves room on the screen to scroll past
      // it.
      style={{ aspectRatio, maxWidth: `${65 * aspectRatio}svh` }}
      {...props}
    >
      <div
        className="absolute inset-0 origin-top-left"
        style={
          {
            transform: `translate(${pan.x}px, ${pan.y}px) scale(${zoom})`,
            '--pixel': `${1 / zoom}px`,
          } as CSSProperties
        }
      >
        <img
          src={src}
          alt={alt}
          draggable={false}
          className="pointer-events-none size-full"
          onLoad={({ currentTarget }) =>
            setAspectRatio(currentTarget.naturalWidth / currentTarget.naturalHeight)
          }
        />
        {children}
      </div>
    </div>
  )
}

// Shadows, not borders: a border is never thinner than a pixel, and would grow with the zoom.
const LINES = {
  outer: {
    lit: 'text-card-edge/70 shadow-[inset_0_0_0_var(--pixel),0_0_0_var(--pixel)_rgb(103_232_249/0.25)]',
    dim: 'text-card-edge/25 shadow-[inset_0_0_0_var(--pixel)]',
  },
  inner: {
    lit: 'text-warn/95 shadow-[inset_0_0_0_calc(2*var(--pixel)),0_0_calc(6*var(--pixel))_rgb(240_180_41/0.4)]',
    dim: 'text-warn/30 shadow-[inset_0_0_0_calc(2*var(--pixel))]',
  },
}

/** Both guide rectangles, shown on top of a photo. If one is `edited`, the other is dimmed. */
export function GuideRects({ guides, edited }: { guides: CenteringGuides; edited?: Layer }) {
  return LAYERS.map((layer) => (
    <div
      key={layer}
      className={cn('pointer-events-none absolute', LINES[layer][edited && edited !== layer ? 'dim' : 'lit'])}
      style={boxToScreen(boxInside(guides[layer]))}
    />
  ))
}

export function CentreLines({ className }: { className: string }) {
  return (
    <>
      <div className={cn('pointer-events-none absolute inset-y-0 left-1/2 w-(--pixel)', className)} />
      <div className={cn('pointer-events-none absolute inset-x-0 top-1/2 h-(--pixel)', className)} />
    </>
  )
}
