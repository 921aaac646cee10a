/*
 * Checks the limits of panning and zooming with plain numbers, where x and y are measured from the
 * frame's centre.
 */
import { expect, test } from 'vitest'
import { clampPan, type Stage, type View, zoomTo } from './pan-and-zoom'

const screen = { width: 1000, height: 600 }
const filled: Stage = { frame: screen, picture: screen }
const landscape: Stage = { frame: { width: 300, height: 300 }, picture: { width: 400, height: 300 } }

// At scale 2, the picture is 2000 wide in a frame of 1000, so it can move (2000 − 1000) / 2 = 500
// each way.
test.each<[rule: string, view: View, stage: Stage, x: number, y: number]>([
  ['half the overhang at scale 2', { scale: 2, x: 900, y: -900 }, filled, 500, -300],
  ['not at all at scale 1', { scale: 1, x: 50, y: 50 }, filled, 0, 0],
  [
    'only along the long side of a picture that covers its frame',
    { scale: 1, x: 80, y: 80 },
    landscape,
    50,
    0,
  ],
])('a picture can be moved: %s', (_rule, view, stage, x, y) => {
  expect(clampPan(view, stage)).toEqual({ scale: view.scale, x, y })
})

test('zooming stays between once and five times, and returns to the middle', () => {
  expect(zoomTo({ scale: 4.9, x: 0, y: 0 }, 5.4, filled).scale).toBe(5)
  // At scale 1 nothing overhangs, so the pan of 60 and 9 is limited to 0.
  expect(zoomTo({ scale: 1.2, x: 60, y: 9 }, 0.7, filled)).toEqual({ scale: 1, x: 0, y: 0 })
})

test('zooming keeps the spot under the finger in place', () => {
  // The pan becomes (40 − 200) × 1.5 + 200 = −40, well within the reach of 1000, so clamping
  // doesn't disturb the spot.
  const origin = { x: 200, y: -100 }
  const before = { scale: 2, x: 40, y: 10 }
  const after = zoomTo(before, 3, filled, origin)
  const spot = ({ scale, x, y }: View) => [(origin.x - x) / scale, (origin.y - y) / scale]
  expect(spot(after)).toEqual(spot(before))
})
