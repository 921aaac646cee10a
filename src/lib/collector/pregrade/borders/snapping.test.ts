import { expect, test } from 'vitest'
import { perEdge } from './centering'
import { isEdited, updateGuide } from './snapping'

const ai = { outer: perEdge(() => 0.02), inner: perEdge(() => 0.07) }
const offCorners = { ...ai, outer: { ...ai.outer, l: 0.03, r: 0.03 } }
const nearEdge = { ...ai, outer: perEdge(() => 0.005) }

test.each([
  ['a corner of the AI pulls from afar', ai, ai, 'outer', 0.035, 0.02],
  ['but not from anywhere', ai, ai, 'outer', 0.04, 0.04],
  ['a lone line pulls less', offCorners, ai, 'outer', 0.035, 0.035],
  ['and still pulls', offCorners, ai, 'outer', 0.028, 0.02],
  ["the photo's edge pulls", ai, null, 'outer', 0.008, 0],
  ["the AI's line wins over it", nearEdge, nearEdge, 'outer', 0.008, 0.005],
  ['the printed frame pulls furthest', ai, ai, 'inner', 0.095, 0.07],
  ['a doubted line does not pull', ai, null, 'inner', 0.095, 0.095],
] as const)('%s', (_, guides, trusted, layer, dragged, expected) => {
  expect(updateGuide(guides, { layer, edge: 't' }, dragged, trusted)[layer].t).toBe(expected)
})

test('the outer line pushes the inner one ahead', () => {
  const guides = updateGuide(ai, { layer: 'outer', edge: 'l' }, 0.2, ai)
  expect(guides.inner.l).toBeCloseTo(0.201, 5)
  expect([isEdited(guides, ai), isEdited(ai, ai), isEdited(guides, null)]).toEqual([true, false, false])
})
