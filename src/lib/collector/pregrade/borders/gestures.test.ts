/*
 * Plays sequences of presses, moves and releases through the gesture functions and checks the
 * resulting view.
 */
import { expect, test } from 'vitest'
import {
  movePointer,
  NO_GESTURES,
  pressHandle,
  pressPhoto,
  RESTING_VIEW,
  releasePointer,
  turnWheel,
} from './gestures'

/**
 * With y fixed, distances between fingers are differences in x.
 */
const at = (x: number) => ({ x, y: 100 })

test('a pinch keeps its spot under the fingers, and the finger that stays pans only when pressed again', () => {
  const oneDown = pressPhoto(NO_GESTURES, 1, at(50))
  expect(movePointer(oneDown, 1, at(80)).view).toEqual(RESTING_VIEW)

  // The distance doubles from 100 to 200 and the midpoint moves from 100 to 150, so the pan is 150
  // - 100 * 2 = -50.
  const pinched = movePointer(pressPhoto(oneDown, 2, at(150)), 2, at(250))
  expect(pinched.view).toEqual({ zoom: 2, pan: { x: -50, y: -100 } })
  const oneLeft = movePointer(releasePointer(pinched, 2), 1, at(0))
  expect(oneLeft.view).toEqual(pinched.view)

  // The pinch had ended any panning; this new press starts from -50, and 900 further is 850.
  const again = pressPhoto(releasePointer(oneLeft, 1), 3, at(0))
  expect(movePointer(again, 3, at(900)).view.pan).toEqual({ x: 850, y: -100 })
})

test('during a drag only the second finger zooms', () => {
  const drag = { handle: { layer: 'outer', edge: 'l' }, pointerId: 1, from: at(0), startValue: 0 } as const
  const both = pressPhoto(pressHandle(NO_GESTURES, drag), 2, at(100))
  expect(movePointer(both, 1, at(-100)).view.zoom).toBe(1)
  expect(releasePointer(movePointer(both, 2, at(300)), 2)).toMatchObject({ view: { zoom: 3 }, drag })
})

test('the zoom stops at 1 and 6', () => {
  expect(turnWheel(RESTING_VIEW, 500, at(10))).toEqual(RESTING_VIEW)
  // The factor of 28 is capped at 6: 10 - 10 * 6 = -50.
  expect(turnWheel(RESTING_VIEW, -9000, at(10))).toEqual({ zoom: 6, pan: { x: -50, y: -500 } })
})
