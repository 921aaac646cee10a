/*
 * Tracks pointers and the wheel on the photo, and turns them into a new view or a new value for a
 * border line. A press starts either a line drag or a gesture on the photo, moves update it, and a
 * release or cancel ends it. The rules for this are pure functions from one gesture state to the
 * next. This hook feeds them viewport coordinates and stores the result.
 */
import { type PointerEvent, useRef, useState } from 'react'
import { useWheel } from '@/components/ui/images/use-wheel'
import {
  type Gestures,
  movePointer,
  NO_GESTURES,
  pressHandle,
  pressPhoto,
  releasePointer,
  travelBetween,
  turnWheel,
  type View,
} from '@/lib/collector/pregrade/borders/gestures'
import type { Handle } from '@/lib/collector/pregrade/borders/snapping'
import { travelToPhotoSpace } from '@/lib/collector/pregrade/borders/spaces'

/**
 * Connects the editor's gestures with its viewport. `sensitivity` is the share of a pointer's movement that a
 * line follows.
 */
export function useBorderGestures(sensitivity: number, onDrag: (handle: Handle, value: number) => void) {
  const viewport = useRef<HTMLDivElement>(null)
  // A ref with the latest state, since several pointer events may arrive between two renders.
  const latest = useRef(NO_GESTURES)
  // The rendered copy of the ref, which event handlers must not read, as it may lag behind.
  const [{ view, drag }, show] = useState(NO_GESTURES)

  // Every change goes through here, so that the ref and the rendered state stay equal.
  function apply(gestures: Gestures) {
    latest.current = gestures
    show(gestures)
  }

  function changeView(change: (view: View) => View) {
    apply({ ...latest.current, view: change(latest.current.view) })
  }

  // Gives positions relative to the viewport's corner, so they don't depend on where the photo
  // sits on the page.
  function locate({ clientX, clientY }: { clientX: number; clientY: number }) {
    const corner = viewport.current?.getBoundingClientRect() ?? { x: 0, y: 0 }
    return travelBetween(corner, { x: clientX, y: clientY })
  }

  // Zooms only with Ctrl or Cmd held, leaving plain scrolling to the page. Browsers also report a
  // trackpad pinch as a wheel event with ctrlKey set.
  useWheel(
    viewport,
    (event) => changeView((view) => turnWheel(view, event.deltaY, locate(event))),
    (event) => event.ctrlKey || event.metaKey,
  )

  function startDrag(event: PointerEvent, handle: Handle, startValue: number) {
    if (event.button !== 0) return
    // Otherwise the press would bubble to the viewport and start a photo gesture too.
    event.stopPropagation()
    event.preventDefault()
    // Keeps the moves coming when the pointer leaves the small handle. They still bubble up to the
    // viewport's handlers.
    event.currentTarget.setPointerCapture(event.pointerId)
    apply(
      pressHandle(latest.current, { handle, startValue, pointerId: event.pointerId, from: locate(event) }),
    )
  }

  function onPointerDown(event: PointerEvent) {
    if (event.button !== 0) return
    event.currentTarget.setPointerCapture(event.pointerId)
    apply(pressPhoto(latest.current, event.pointerId, locate(event)))
  }

  function onPointerMove(event: PointerEvent) {
    apply(movePointer(latest.current, event.pointerId, locate(event)))
    const { drag, view } = latest.current
    // Another finger may update the gestures, but only the one holding the handle moves the line.
    if (drag?.pointerId !== event.pointerId) return
    const { width, height } = event.currentTarget.getBoundingClientRect()
    // The viewport's own size doesn't grow with the zoom, but the photo does. At 400 px and zoom 2
    // the photo is 800 px wide, so a drag of 40 px is 0.05 of it.
    const drawn = { width: width * view.zoom, height: height * view.zoom }
    const moved = travelToPhotoSpace(drag.handle.edge, travelBetween(drag.from, locate(event)), drawn)
    // Counts from the start of the drag, not from the last move, so snapping can't add up errors.
    // Starting at 0.04, a move of 0.05 gives 0.09, or 0.055 in fine mode.
    onDrag(drag.handle, drag.startValue + moved * sensitivity)
  }

  const release = (event: PointerEvent) => apply(releasePointer(latest.current, event.pointerId))

  return {
    view,
    changeView,
    draggedEdge: drag?.handle.edge,
    startDrag,
    viewportProps: {
      ref: viewport,
      onPointerDown,
      onPointerMove,
      onPointerUp: release,
      onPointerCancel: release,
    },
  }
}
