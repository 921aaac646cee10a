/*
 * Checks when a dragged line snaps, and how edits are recognised.
 */
import { expect, test } from 'vitest'
import { perEdge } from './centering'
import { isEdited, updateGuide } from './snapping'

const ai = { outer: perEdge(() => 0.02), inner: perEdge(() => 0.07) }
/**
 * Left and right are 0.01 off the AI's lines, too far to count as a corner for the top line.
 */
const offCorners = { ...ai, outer: { ...ai.outer, l: 0.03, r: 0.03 } }
const nearEdge = { ...ai, outer: perEdge(() => 0.005) }

// Near a corner the reach is 0.018 for outer and 0.027 for inner lines, so 0.035 snaps to 0.02 but
// 0.04 doesn't. Without a corner, outer lines reach 0.01.
test.each([
  ['a line snaps to a corner that the AI has found', ai, ai, 'outer', 0.035, 0.02],
  ['a line too far from the corner does not snap', ai, ai, 'outer', 0.04, 0.04],
  ['a single detected line attracts less than a corner', offCorners, ai, 'outer', 0.035, 0.035],
  ['a single detected line attracts from nearby', offCorners, ai, 'outer', 0.028, 0.02],
  ['a line snaps to the edge of the photo', ai, null, 'outer', 0.008, 0],
  ['a detected line wins over the edge of the photo', nearEdge, nearEdge, 'outer', 0.008, 0.005],
  ['the printed frame attracts from furthest away', ai, ai, 'inner', 0.095, 0.07],
  ['an untrusted line does not attract', ai, null, 'inner', 0.095, 0.095],
] as const)('%s', (_, guides, trusted, layer, dragged, expected) => {
  expect(updateGuide(guides, { layer, edge: 't' }, dragged, trusted)[layer].t).toBe(expected)
})

test('the outer line pushes the inner one ahead', () => {
  const guides = updateGuide(ai, { layer: 'outer', edge: 'l' }, 0.2, ai)
  // The inner line keeps at least 0.001 from the outer one.
  expect(guides.inner.l).toBeCloseTo(0.201, 5)
  expect([isEdited(guides, ai), isEdited(ai, ai), isEdited(guides, null)]).toEqual([true, false, false])
})
