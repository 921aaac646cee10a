import { type KeyboardEvent, type PointerEvent, type RefObject, useRef, useState } from 'react'
import {
  clampPan,
  type Point,
  RESTING_VIEW,
  type Size,
  type Stage,
  zoomTo,
} from '@/lib/base/images/pan-and-zoom'

/** Shorter movements don't count as a drag: a tapping finger trembles. */
const DRAG_PX = 3

/** How far an arrow key moves the picture. */
const KEY_PX = 24
const ARROWS: ReadonlyMap<string, Point> = new Map([
  ['ArrowLeft', { x: -KEY_PX, y: 0 }],
  ['ArrowRight', { x: KEY_PX, y: 0 }],
  ['ArrowUp', { x: 0, y: -KEY_PX }],
  ['ArrowDown', { x: 0, y: KEY_PX }],
])

type PanAndZoomOptions = {
  frame: RefObject<HTMLElement | null>
  /** Returns the unzoomed picture's size in a frame of this size. Without it the picture fills the frame. */
  fitPicture?: (frame: Size) => Size
  /** Whether a pinch zooms about the point between the fingers, which then stays in place. */
  pinchAboutFingers?: boolean
  maxScale?: number
}

/**
 * Moves a picture in a frame with one pointer and zooms it with two. Spread `pointerHandlers` on the frame.
 */
export function usePanAndZoom({
  frame,
  fitPicture = (size) => size,
  pinchAboutFingers = false,
  maxScale,
}: PanAndZoomOptions) {
  const [view, setView] = useState(RESTING_VIEW)
  const [isHeld, setIsHeld] = useState(false)
  const pointers = useRef(new Map<number, Point>())
  const pinch = useRef<{ distance: number; scale: number } | null>(null)
  const pan = useRef<{ pointer: Point; view: Point } | null>(null)
  const hasDragged = useRef(false)

  function measureStage(): Stage {
    const { clientWidth = 0, clientHeight = 0 } = frame.current ?? {}
    const size = { width: clientWidth, height: clientHeight }
    return { frame: size, picture: fitPicture(size) }
  }

  /** `about` is a position on the screen. The part of the picture there stays in place. */
  function zoom(next: (scale: number) => number, about?: Point) {
    const stage = measureStage()
    const origin = about && fromMiddle(frame.current, about)
    setView((current) => zoomTo(current, next(current.scale), stage, origin, maxScale))
  }

  function panByKey(event: KeyboardEvent) {
    const step = ARROWS.get(event.key)
    if (!step) return
    event.preventDefault()
    const stage = measureStage()
    setView(({ scale, x, y }) => clampPan({ scale, x: x + step.x, y: y + step.y }, stage))
  }

  function onPointerDown(event: PointerEvent<HTMLElement>) {
    // The browser captures touches by itself.
    if (event.pointerType !== 'touch') (event.target as Element).setPointerCapture(event.pointerId)
    pointers.current.set(event.pointerId, { x: event.clientX, y: event.clientY })
    hasDragged.current = false
    setIsHeld(true)

    const [first, second] = pointers.current.values()
    if (first && second) {
      pinch.current = { distance: distanceBetween(first, second), scale: view.scale }
      pan.current = null
    } else if (first) {
      pan.current = { pointer: first, view }
    }
  }

  function onPointerMove(event: PointerEvent<HTMLElement>) {
    if (!pointers.current.has(event.pointerId)) return
    pointers.current.set(event.pointerId, { x: event.clientX, y: event.clientY })

    const [first, second] = pointers.current.values()
    if (first && second && pinch.current) {
      const scale = (pinch.current.scale * distanceBetween(first, second)) / pinch.current.distance
      const middle = { x: (first.x + second.x) / 2, y: (first.y + second.y) / 2 }
      zoom(() => scale, pinchAboutFingers ? middle : undefined)
      hasDragged.current = true
    } else if (first && pan.current) {
      const { pointer, view: start } = pan.current
      const x = first.x - pointer.x
      const y = first.y - pointer.y
      const stage = measureStage()
      setView(({ scale }) => clampPan({ scale, x: start.x + x, y: start.y + y }, stage))
      if (view.scale > 1 && Math.max(Math.abs(x), Math.abs(y)) > DRAG_PX) hasDragged.current = true
    }
  }

  /** Ends a drag or a pinch. After a pinch, the other finger moves nothing until it is put down again. */
  function letGo(event: PointerEvent<HTMLElement>) {
    pointers.current.delete(event.pointerId)
    pinch.current = null
    if (pointers.current.size > 0) return
    pan.current = null
    setIsHeld(false)
  }

  return {
    view,
    isHeld,
    zoom,
    panByKey,
    reset: () => setView(RESTING_VIEW),
    /** Whether the current click is the end of a drag or a pinch. */
    wasDragged: () => hasDragged.current,
    pointerHandlers: { onPointerDown, onPointerMove, onPointerUp: letGo, onPointerCancel: letGo },
  }
}

function distanceBetween(a: Point, b: Point): number {
  // At least 1: the pinch divides by its first distance, which is 0 for two fingers on one spot.
  return Math.max(Math.hypot(a.x - b.x, a.y - b.y), 1)
}

function fromMiddle(frame: HTMLElement | null, { x, y }: Point): Point {
  const box = frame?.getBoundingClientRect()
  return box ? { x: x - box.left - box.width / 2, y: y - box.top - box.height / 2 } : { x: 0, y: 0 }
}
