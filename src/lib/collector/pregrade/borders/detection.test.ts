/*
 * Checks how loosely typed detection answers become boxes, reasons for refusal and border lines.
 */
import { expect, test } from 'vitest'
import { defaultGuides } from './centering'
import { normalizeBorderDetection, normalizeBox, normalizeCardDetection } from './detection'

/**
 * A valid full-size box, of which each case replaces some values.
 */
const box = { x: 0, y: 0, w: 1, h: 1 }

// Null and blank text count as 0 and `true` as 1. An x of 0.99 leaves a width of 0.01, which is
// too small.
test.each([
  [
    { x: '0.75', w: 0.5 },
    { ...box, x: 0.75, w: 0.25 },
  ],
  [{ x: null, y: ' ', w: true }, box],
  [{ x: 0.99 }, null],
  [{ x: 1.2 }, null],
  [{ x: [] }, null],
  [{ x: '0x0' }, null],
  [{ x: undefined }, null],
])('a box with %j is %j', (values, expected) => {
  expect(normalizeBox({ ...box, ...values })).toEqual(expected)
})

// A count of 1.7 is floored to 1. A null count is 0, but the flag still marks the side as
// detected, so the edges are blamed.
test.each([
  [{}, null],
  [{ frontCardCount: '1', backCardCount: 1.7 }, null],
  [{ frontCardCount: 2 }, /^Multiple cards/],
  [{ frontCardCount: null, frontDetected: true }, /^Card edges are unclear/],
  [{ ok: 'true' }, /^Card edges are unclear/],
  [{ backBox: null }, /^No trading card detected/],
  [{ ok: false, reason: 'x'.repeat(300) }, /^x{240}$/],
])('the reason to reject a detection with %j is %s', (values, reason) => {
  expect(normalizeCardDetection({ ok: true, frontBox: box, backBox: box, ...values })).toMatchObject({
    ok: reason === null,
    reason: reason && expect.stringMatching(reason),
  })
})

test('a side without a card has no lines', () => {
  const centeringGuides = { front: defaultGuides(), back: defaultGuides() }
  // The back has lines but neither box nor flag, so its lines are dropped.
  expect(normalizeBorderDetection({ cardDetection: { frontBox: box }, centeringGuides })).toMatchObject({
    cardDetection: { boundaryConfidence: 'low' },
    centeringGuides: { front: defaultGuides(), back: null },
  })
})
