import { expect, test } from 'vitest'
import { MINUTE } from '@/lib/base/time-units'
import { readFinalPrice } from './record-sale'
import { startReservationForm } from './reservation'
import { toBuyerSearch } from './use-buyer-search'

test.each([
  [' @ab ', 'ab'],
  ['@a', ''],
  ['",()', ''],
  ['Tan, (Miguel_T)', 'Tan Miguel_T'],
])('"%s" searches buyers for "%s"', (typed, search) => {
  expect(toBuyerSearch(typed)).toBe(search)
})

test('a sale may be a gift, but has no negative or endless price', () => {
  expect(['', '0', '99.5', '-1', 'x', '1e999'].map(readFinalPrice)).toEqual([0, 0, 99.5, null, null, null])
})

test.each([
  [null, '24', '6'],
  [90, 'custom', '2'],
  [-5, 'custom', '1'],
])('a reservation with %s minutes left reads "%s", %s custom hours', (minutes, duration, customHours) => {
  const listing = {
    id: 'id',
    reserved_until: minutes === null ? null : new Date(minutes * MINUTE).toISOString(),
    allow_backup_inquiries: true,
    reserved_for_username: null,
    reserved_note: null,
  }
  expect(startReservationForm(listing, 0)).toMatchObject({ duration, customHours })
})
