/*
 * Tests the calendar and the event form, above all that days and times are those in Manila
 * wherever the viewer is.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { calendarDay, cutOffAt, daysOfMonthGrid, eventsOn } from './calendar'
import { checkEvent, EMPTY_EVENT } from './event-form'

// Restores the time zone that a test has changed, so that it doesn't affect the tests after it.
afterEach(() => vi.unstubAllEnvs())

// February 2026 starts on a Sunday and has 28 days, so it fills exactly four weeks. August 2026
// starts on a Saturday and ends on a Monday, so it needs six, from 26 July on.
test.each([
  [new Date(2026, 1, 14), new Date(2026, 1, 1), 4],
  [new Date(2026, 7, 31), new Date(2026, 6, 26), 6],
])('the grid around %s has whole weeks from a Sunday', (cursor, firstDay, weeks) => {
  const days = daysOfMonthGrid(cursor)
  expect([days[0], days.length / 7]).toEqual([firstDay, weeks])
})

test('at 10:07, events from 10:05 on are upcoming', () => {
  expect(cutOffAt(Date.parse('2026-03-07T10:07:30Z'))).toBe('2026-03-07T10:05:00.000Z')
})

test('for a viewer abroad, too, an event is on the day that it has in Manila', () => {
  vi.stubEnv('TZ', 'America/Los_Angeles')
  // 16:30 UTC is 00:30 on 7 March in Manila but still the morning of 6 March in Los Angeles. The
  // time 15:59 UTC below is 23:59 on 6 March in Manila, one day before the event.
  const event = { starts_at: '2026-03-06T16:30:00Z' }
  expect(eventsOn(new Date(2026, 2, 7), [event])).toEqual([event])
  expect(eventsOn(calendarDay(Date.parse('2026-03-06T15:59:00Z')), [event])).toEqual([])
})

test('the form needs a title and a start to come, which is the time in Manila', () => {
  const form = { ...EMPTY_EVENT, title: 'Trade Night', entry_fee: '0' }
  expect(() => checkEvent({ ...form, title: ' ' })).toThrow('Title is required')
  expect(() => checkEvent(form)).toThrow('Start date/time is required')
  // The distant year keeps the start in the future whenever the test runs. 18:00 in Manila is
  // 10:00 UTC, and the typed fee "0" stays 0, while the empty end becomes `null`.
  expect(checkEvent({ ...form, starts_at: '2926-03-07T18:00' })).toMatchObject({
    starts_at: '2926-03-07T10:00:00.000Z',
    ends_at: null,
    entry_fee: 0,
  })
  expect(() => checkEvent({ ...form, starts_at: '2026-03-07T18:00' })).toThrow('start has passed')
  const times = { starts_at: '2926-03-07T18:00', ends_at: '2926-03-07T08:00' }
  expect(() => checkEvent({ ...form, ...times })).toThrow('must end after it starts')
})
