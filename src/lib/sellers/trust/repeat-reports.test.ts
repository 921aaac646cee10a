/*
 * Runs `findRepeatReports` on one list that covers the minimum of two reporters, missing ids, the
 * ranking and the collected reasons.
 */
import { expect, test } from 'vitest'
import { findRepeatReports } from './repeat-reports'

const report = (listing_id: string | null, reporter_id: string | null, reason = 'scam') => ({
  listing_id,
  reporter_id,
  reason,
})

test('repeat reports need two reporters, and are ranked by their number, then by the newest', () => {
  // "one voice" has five reports but one known reporter, so it drops out. "newer" and "older" tie
  // at three reports and keep their input order.
  const repeats = findRepeatReports([
    ...['ana', 'ana', 'ana', 'ana', null].map((reporter) => report('one voice', reporter)),
    ...['ana', 'bea'].map((reporter) => report(null, reporter)),
    ...['ana', 'bea', 'carlo'].map((reporter) => report('newer', reporter)),
    ...['ana', 'bea', 'carlo'].map((reporter) => report('older', reporter)),
    report('loudest', 'bea', 'other'),
    ...['ana', 'ana', 'ana'].map((reporter) => report('loudest', reporter)),
  ])
  expect(repeats.map(({ listing_id }) => listing_id)).toEqual(['loudest', 'newer', 'older'])
  expect(repeats[0]).toMatchObject({ count: 4, unique_reporters: 2, reasons: ['other', 'scam'] })
})
