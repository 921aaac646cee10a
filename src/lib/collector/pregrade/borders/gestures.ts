import { clamp } from '@/lib/base/clamp'
import type { Handle } from './snapping'
import type { ScreenPoint } from './spaces'

// Pointer gestures of the border editor. Points are measured from the top-left corner of its viewport.

/**
 * Zoom and pan: the photo is scaled from the viewport's top-left corner, then moved. The pan has no limits.
 */
export type View = { zoom: number; pan: ScreenPoint }

export type Drag = { handle: Handle; pointerId: number; from: ScreenPoint; startValue: number }

export type Gestures = {
  view: View
  pointers: ReadonlyMap<number, ScreenPoint>
  drag: Drag | null
  pinch: { distance: number; midpoint: ScreenPoint; view: View } | null
  panning: { from: ScreenPoint; pan: ScreenPoint } | null
}

const MIN_ZOOM = 1
const MAX_ZOOM = 6
const WHEEL_FACTOR = 0.003

export const RESTING_VIEW: View = { zoom: MIN_ZOOM, pan: { x: 0, y: 0 } }
export const NO_GESTURES: Gestures = {
  view: RESTING_VIEW,
  pointers: new Map(),
  drag: null,
  pinch: null,
  panning: null,
}

export const travelBetween = (from: ScreenPoint, to: ScreenPoint) => ({ x: to.x - from.x, y: to.y - from.y })

export const stepZoom = (view: View, step: number): View => ({
  ...view,
  zoom: clamp(view.zoom + step, MIN_ZOOM, MAX_ZOOM),
})

export const turnWheel = (view: View, delta: number, at: ScreenPoint) =>
  zoomAbout(view, 1 - delta * WHEEL_FACTOR, at, at)

/** Zooms so that the point of the photo under `from` moves to `to`. */
function zoomAbout(view: View, factor: number, from: ScreenPoint, to: ScreenPoint): View {
  const zoom = clamp(view.zoom * factor, MIN_ZOOM, MAX_ZOOM)
  const growth = zoom / view.zoom
  return { zoom, pan: { x: to.x - (from.x - view.pan.x) * growth, y: to.y - (from.y - view.pan.y) * growth } }
}

/** Returns the distance and the midpoint of two pointers; null unless exactly two are down. */
function measurePair(pointers: Gestures['pointers']) {
  const [one, other, third] = pointers.values()
  if (!one || !other || third) return null
  return {
    distance: Math.max(1, Math.hypot(one.x - other.x, one.y - other.y)),
    midpoint: { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 },
  }
}

export const pressHandle = (state: Gestures, drag: Drag): Gestures => ({
  ...state,
  drag,
  pointers: new Map(state.pointers).set(drag.pointerId, drag.from),
})

export function pressPhoto(state: Gestures, pointerId: number, at: ScreenPoint): Gestures {
  const pointers = new Map(state.pointers).set(pointerId, at)
  const pair = measurePair(pointers)
  if (pair) return { ...state, pointers, pinch: { ...pair, view: state.view }, panning: null }
  const startsPan = pointers.size === 1 && state.view.zoom > MIN_ZOOM && !state.drag
  return { ...state, pointers, panning: startsPan ? { from: at, pan: state.view.pan } : state.panning }
}

/** Moves a pointer, and the view with it. A pointer that drags a handle never moves the view. */
export function movePointer(state: Gestures, pointerId: number, at: ScreenPoint): Gestures {
  if (!state.pointers.has(pointerId)) return state
  const moved = { ...state, pointers: new Map(state.pointers).set(pointerId, at) }
  const { view, drag, pinch, panning } = state
  if (drag?.pointerId === pointerId) return moved

  const pair = measurePair(moved.pointers)
  if (pinch && pair) {
    return {
      ...moved,
      view: zoomAbout(pinch.view, pair.distance / pinch.distance, pinch.midpoint, pair.midpoint),
    }
  }
  if (panning && view.zoom > MIN_ZOOM) {
    const { x, y } = travelBetween(panning.from, at)
    return { ...moved, view: { ...view, pan: { x: panning.pan.x + x, y: panning.pan.y + y } } }
  }
  return moved
}

export function releasePointer(state: Gestures, pointerId: number): Gestures {
  const pointers = new Map(state.pointers)
  pointers.delete(pointerId)
  return {
    view: state.view,
    pointers,
    drag: state.drag?.pointerId === pointerId ? null : state.drag,
    pinch: pointers.size < 2 ? null : state.pinch,
    panning: pointers.size === 0 ? null : state.panning,
  }
}
