/*
 * Passes views through `clampPan` into `findFramedSquare`, as the crop needs a limited pan. At
 * scale 1, a frame pixel covers 3000 / 300 = 10 photo pixels.
 */
import { expect, test } from 'vitest'
import { coverSquare, findFramedSquare } from './crop-square'
import { clampPan, type View } from './pan-and-zoom'

const photo = { width: 4000, height: 3000 }
const FRAME = 300

// The drag of 999 is limited to 50, so x is 2000 − 500 − 1500 = 0.
test.each<[what: string, view: View, x: number, y: number, side: number]>([
  ['the middle at rest', { scale: 1, x: 0, y: 0 }, 500, 0, 3000],
  ['less of it when zoomed in', { scale: 2, x: 0, y: 0 }, 1250, 750, 1500],
  ['the left edge after a long drag to the right', { scale: 1, x: 999, y: 0 }, 0, 0, 3000],
])('the frame shows %s', (_what, view, x, y, side) => {
  const stage = { frame: { width: FRAME, height: FRAME }, picture: coverSquare(photo, FRAME) }
  expect(findFramedSquare(photo, FRAME, clampPan(view, stage))).toEqual({ x, y, side })
})
