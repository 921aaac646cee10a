import { clamp } from '../clamp'

export const MIN_SCALE = 1
export const MAX_SCALE = 5

/** How a picture is displayed: scaled about its centre, then moved by `x` and `y` screen pixels. */
export type View = { scale: number; x: number; y: number }
export type Point = { x: number; y: number }
export type Size = { width: number; height: number }

/** The visible frame, and the size of the picture in it at scale 1. Both have the same centre. */
export type Stage = { frame: Size; picture: Size }

export const RESTING_VIEW: View = { scale: MIN_SCALE, x: 0, y: 0 }

/**
 * Limits panning, so that the edges of the picture stay outside the frame. Where the picture is smaller than
 * the frame, it stays centred.
 */
export function clampPan({ scale, x, y }: View, { frame, picture }: Stage): View {
  return {
    scale,
    x: keepWithin(x, (picture.width * scale - frame.width) / 2),
    y: keepWithin(y, (picture.height * scale - frame.height) / 2),
  }
}

/**
 * Zooms about `origin`, a point measured from the frame's centre. The part of the picture there stays in
 * place.
 */
export function zoomTo(view: View, scale: number, stage: Stage, origin?: Point, maxScale = MAX_SCALE): View {
  const next = clamp(scale, MIN_SCALE, maxScale)
  const ratio = next / view.scale
  const { x, y } = origin
    ? { x: (view.x - origin.x) * ratio + origin.x, y: (view.y - origin.y) * ratio + origin.y }
    : view
  return clampPan({ scale: next, x, y }, stage)
}

function keepWithin(value: number, reach: number): number {
  const limit = Math.max(reach, 0)
  // Adding zero turns −0 into 0.
  return clamp(value, -limit, limit) + 0
}
