/*
 * Checks how a finding without a box is placed, how findings cancel issues and where the zoom
 * lands.
 */
import { expect, test } from 'vitest'
import type { PregradeAnnotation } from './annotations'
import { listUnmarkedIssues, regionFallbackBox, zoomOnto } from './findings'

test.each([
  ['front top-left corner', 0.02, 0.02, 0.32, 0.28],
  ['Upper right', 0.66, 0.02, 0.32, 0.28],
  ['corner', 0.34, 0.36, 0.32, 0.28],
  ['bottom edge', 0.1, 0.8, 0.8, 0.18],
  ['left border', 0.02, 0.1, 0.35, 0.8],
  ['right', 0.63, 0.1, 0.35, 0.8],
  ['edge', 0.25, 0.25, 0.5, 0.5],
])('"%s" names a part of the card', (region, x, y, w, h) => {
  expect(regionFallbackBox(region)).toEqual({ x, y, w, h })
})

test('each finding removes one issue with the same text', () => {
  const dent = { detail: 'A dent' } as PregradeAnnotation
  expect(listUnmarkedIssues([dent, dent], [' a DENT ', 'Dull', 'A dent', 'a dent'])).toEqual([
    'Dull',
    'a dent',
  ])
})

test('the zoom centres on the finding in the whole photo', () => {
  // The card starts at (0.25, 0.5) and is half the photo's size, so the finding covers x 0.5 to
  // 0.75 and y 0.5 to 0.625. Its longer side is 0.25, hence scale 4.
  const finding = { box: { x: 0.5, y: 0, w: 0.5, h: 0.25 } } as PregradeAnnotation
  expect(zoomOnto(finding, { x: 0.25, y: 0.5, w: 0.5, h: 0.5 })).toEqual({ x: 0.625, y: 0.5625, scale: 4 })
})
