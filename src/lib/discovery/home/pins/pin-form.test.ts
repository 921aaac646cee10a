import { expect, test } from 'vitest'
import { readPinForm, toPinForm } from './pin-form'

const stored = { showcase_priority: 100, showcase_until: '2026-11-01T06:30:42.5+00:00' }

test('an expiry is shown in Manila time, and does not change when saved unedited', () => {
  expect(toPinForm(stored).expires).toBe('2026-11-01T14:30')
  expect(readPinForm(toPinForm(stored), stored)).toEqual(stored)
})

test.each([
  [{ priority: '7.9', expires: '2026-12-24T08:00' }, 7, '2026-12-24T00:00:00.000Z'],
  [{ priority: '', expires: '' }, 0, null],
])('%j is stored as %s until %s', (form, showcase_priority, showcase_until) => {
  expect(readPinForm(form, stored)).toEqual({ showcase_priority, showcase_until })
})
