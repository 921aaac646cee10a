import { afterEach, expect, test, vi } from 'vitest'
import { readPinForm, toPinForm } from './pin-form'

afterEach(() => vi.unstubAllEnvs())

// In New York this is the second 1:30 of its night.
const stored = { showcase_priority: 100, showcase_until: '2026-11-01T06:30:42.5+00:00' }

test.each([
  ['Asia/Manila', '2026-11-01T14:30'],
  ['America/New_York', '2026-11-01T01:30'],
])('in %s an expiry reads %s, and keeps its instant when saved as it is', (zone, shown) => {
  vi.stubEnv('TZ', zone)
  expect(toPinForm(stored).expires).toBe(shown)
  expect(readPinForm(toPinForm(stored), stored)).toEqual(stored)
})

test.each([
  [{ priority: '7.9', expires: '2026-12-24T08:00' }, 7, '2026-12-24T00:00:00.000Z'],
  [{ priority: '', expires: '' }, 0, null],
])('%j is stored as %s until %s', (form, showcase_priority, showcase_until) => {
  vi.stubEnv('TZ', 'Asia/Manila')
  expect(readPinForm(form, stored)).toEqual({ showcase_priority, showcase_until })
})
