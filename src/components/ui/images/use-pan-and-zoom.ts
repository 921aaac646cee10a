import { type KeyboardEvent, type PointerEvent, type RefObject, useRef, useState } from 'react'
import {
  clampPan,
  type Point,
  RESTING_VIEW,
  type Size,
  type Stage,
  zoomTo,
} from '@/lib/base/images/pan-and-zoom'

/** Less is the tremble of a finger that taps. */
const DRAG_PX = 3

/** What an arrow key moves the picture by. */
const KEY_PX = 24
const ARROWS: ReadonlyMap<string, Point> = new Map([
  ['ArrowLeft', { x: -KEY_PX, y: 0 }],
  ['ArrowRight', { x: KEY_PX, y: 0 }],
  ['ArrowUp', { x: 0, y: -KEY_PX }],
  ['ArrowDown', { x: 0, y: KEY_PX }],
])

type PanAndZoomOptions = {
  frame: RefObject<HTMLElement | null>
  /** The size of the resting picture in a frame of this size. Without it the picture fills the frame. */
  fitPicture?: (frame: Size) => Size
  /** Whether the spot between two fingers stays there while they pinch. */
  pinchAboutFingers?: boolean
  maxScale?: number
}

/** Moves a picture in a frame with one pointer and zooms it with two. Spread `pointerHandlers` on the frame. */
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

  /** `about` is a place on the screen that keeps showing the same spot of the picture. */
  function zoom(next: (scale: number) => number, about?: Point) {
    const stage = measureStage()
    const origin = about && fromMiddle(frame.current, about)
    setView((current) => zoomTo(current, next(current.scale), stage, origin, maxScale))
  }

  /** The keyboard's way to drag. */
  function panByKey(event: KeyboardEvent) {
    const step = ARROWS.get(event.key)
    if (!step) return
    event.preventDefault()
    const stage = measureStage()
    setView(({ scale, x, y }) => clampPan({ scale, x: x + step.x, y: y + step.y }, stage))
  }

  function onPointerDown(event: PointerEvent<HTMLElement>) {
    // Touches stay with the element they began on by themselves.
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

  /** A finger that stays after a pinch moves nothing until it is put down again. */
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
    /** Whether the click that comes now ends a drag or a pinch. */
    wasDragged: () => hasDragged.current,
    pointerHandlers: { onPointerDown, onPointerMove, onPointerUp: letGo, onPointerCancel: letGo },
  }
}

function distanceBetween(a: Point, b: Point): number {
  // Two fingers on one spot would make every later distance infinitely larger.
  return Math.max(Math.hypot(a.x - b.x, a.y - b.y), 1)
}

function fromMiddle(frame: HTMLElement | null, { x, y }: Point): Point {
  const box = frame?.getBoundingClientRect()
  return box ? { x: x - box.left - box.width / 2, y: y - box.top - box.height / 2 } : { x: 0, y: 0 }
}
