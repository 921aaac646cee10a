/*
 * Tests the rules for breaks that need neither a database nor the real clock. Times are minutes
 * counted from 0, and 0 is also passed as the current time, so the number given to `endingIn` is
 * the time left.
 */
import { expect, test } from 'vitest'
import { MINUTE } from '@/lib/base/time-units'
import { checkApplication, checkBreak, EMPTY_APPLICATION, EMPTY_BREAK } from './break-forms'
import { earnedBadges, sortIntoSections, timeRemaining } from './break-state'

const endingIn = (minutes: number, status = 'live') => ({
  status,
  ends_at: new Date(minutes * MINUTE).toISOString(),
})

test('breaks are grouped by the current time, not by their stored status', () => {
  // `early` is a fraction of a second above the 30-minute limit, and `soon` is exactly on it. The
  // status "scheduled" shows that a break needn't be "live" to count as running.
  const [late, early, soon] = [endingIn(90), endingIn(30.001, 'scheduled'), endingIn(30)]
  // `overdue` is still "live" but has no time left, so it belongs with the ended breaks, ahead of
  // `old`, which ended an hour earlier.
  const [overdue, old] = [endingIn(0), endingIn(-60, 'ended')]
  expect(sortIntoSections([old, late, soon, overdue, early], 0)).toEqual({
    live: [early, late],
    endingSoon: [soon],
    ended: [overdue, old],
  })
  expect(sortIntoSections(Array(11).fill(old), 0).ended).toHaveLength(10)
})

// Half a minute reads "0m left" and not "Ending", which is kept for breaks without time left. Full
// hours drop the minutes.
test.each([
  [0, 'Ending'],
  [0.5, '0m left'],
  [60, '1h left'],
  [125, '2h 5m left'],
])('%d minutes read "%s"', (minutes, text) => {
  expect(timeRemaining(endingIn(minutes).ends_at, 0)).toBe(text)
})

// The first row completes every break but has fewer than five, and nine sales are one too few. In
// the last row, 25 of 40 is only 0.625, so the number of successful breaks earns its badge without
// "High Completion".
test.each([
  [4, 4, 9, []],
  [4, 5, 10, ['Fast Shipper']],
  [20, 23, 0, ['High Completion']],
  [25, 40, 0, ['Trusted Breaker']],
])('%i of %i breaks and %i sales earn %j', (successfulBreaks, totalBreaks, verifiedSales, badges) => {
  expect(earnedBadges({ successfulBreaks, totalBreaks, verifiedSales, verified: false })).toEqual(badges)
})

// Each row spoils one field. The name and the bio are long enough only with their spaces: the bio
// has 21 characters, but 19 after trimming.
test.each([
  [{ breaker_name: ' a ' }, 'Breaker name is required'],
  [{ profile_url: 'javascript:alert(1)' }, 'Enter a valid live page or profile URL'],
  [{ games: [] }, 'Select at least one game'],
  [{ sample_url: 'ftp://live.example' }, 'Enter a valid sample URL'],
  [{ bio: ` ${'a'.repeat(19)} ` }, 'Tell us a little more (20+ chars)'],
])('an application with %j is refused', (changes, fault) => {
  const sound = {
    breaker_name: 'Rip',
    profile_url: 'https://live.example',
    games: ['mtg'],
    bio: 'a'.repeat(20),
  }
  // `changes` comes last and so replaces the sound value. The fields that neither object sets stay
  // empty, which the schema allows.
  expect(() => checkApplication({ ...EMPTY_APPLICATION, ...sound, ...changes })).toThrow(fault)
})

test('a stream URL must not contain a script', () => {
  const form = { ...EMPTY_BREAK, title: 'Case break', stream_url: 'javascript:alert(1)' }
  expect(() => checkBreak(form, 0)).toThrow('Enter a valid stream URL')
})
