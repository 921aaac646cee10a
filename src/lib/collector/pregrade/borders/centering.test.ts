/*
 * Checks the centering figures, the clamping of lines and their conversion between photo and card.
 */
import { expect, test } from 'vitest'
import { clampGuides, computeCentering, defaultGuides, type Insets, perEdge } from './centering'
import { computeConfirmedCardBounds, guidesToCalibratedSpace, guidesToPhotoSpace } from './spaces'

const all = (inset: number) => perEdge(() => inset)
/**
 * Allows for rounding errors below 0.00005.
 */
const near = (insets: Insets) => perEdge((edge) => expect.closeTo(insets[edge], 4))
/**
 * Top and bottom stay equal, so the left and right borders alone decide the ratio.
 */
const across = (l: number, r: number) => ({ outer: all(0), inner: { ...all(0.06), l, r } })

// Left 0.078125 of 0.125 is 62.5%, which rounds to 63; the right share is the remaining 37, as
// rounding 37.5 too would make 101. The -1 is clamped to 0.001, 1% of both borders together.
test.each([
  [defaultGuides(), 50, 1, 1, 'low'],
  [across(0.055, 0.045), 55, 0.818, 0.845, 'medium'],
  [across(0.06, 0.04), 60, 0.667, 0.717, 'high'],
  [{ outer: all(0), inner: all(0.02) }, 50, 1, 0.925, 'low'],
  [across(0.078125, 0.046875), 63, 0.6, 0.66, 'high'],
  [across(-1, 0.099), 1, 0.01, 0.012, 'high'],
])('centering %#: shares that add up to 100, and their risk', (guides, left, ratio, confidence, risk) => {
  expect(computeCentering(guides)).toEqual({
    lr: { left, right: 100 - left },
    tb: { top: 50, bottom: 50 },
    ratio: expect.closeTo(ratio),
    confidence: expect.closeTo(confidence),
    risk,
  })
})

test('outer lines are clamped first, and the lower bound of an inner one wins', () => {
  // The top line must be at least 0.501 but at most 0.45, and the minimum wins.
  expect(clampGuides({ outer: { t: 0.5, b: 0.5, l: -0.2, r: 0 }, inner: { ...all(0.1), r: 1 } })).toEqual({
    outer: { t: 0.5, b: 0.5, l: 0, r: 0 },
    inner: near({ t: 0.501, b: 0.501, l: 0.1, r: 0.95 }),
  })
})

test('border lines are converted from photo to card coordinates and back', () => {
  const photo = {
    outer: { t: 0.05, r: 0.04, b: 0.05, l: 0.06 },
    inner: { t: 0.12, r: 0.1, b: 0.11, l: 0.12 },
  }
  const card = guidesToCalibratedSpace(photo)
  // The card covers 0.9 of each dimension: 0.06 / 0.9 is 0.0667, and 0.07 / 0.9 is 0.0778.
  expect(card).toEqual({ outer: all(0), inner: near({ ...all(0.0667), t: 0.0778 }) })
  expect(guidesToPhotoSpace(card, computeConfirmedCardBounds(photo))).toEqual({
    outer: near(photo.outer),
    inner: near(photo.inner),
  })
  // A width of 0.005 is below the smallest card.
  expect(guidesToCalibratedSpace({ ...photo, outer: { ...all(0), l: 0.5, r: 0.495 } })).toBeNull()
})
