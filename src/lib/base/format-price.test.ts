/*
 * Checks that cents appear only if rounding to hundredths leaves some: 1234.996 becomes 123500
 * hundredths, so it is shown without decimals, as ₱1,235.
 */
import { expect, test } from 'vitest'
import { formatPrice } from './format-price'

test.each([
  [1250, '₱1,250'],
  ['99.5', '₱99.50'],
  [0.1, '₱0.10'],
  [1234.004, '₱1,234'],
  [1234.996, '₱1,235'],
  [12.999, '₱13'],
  ['2,500', '₱2'],
  [-50, '₱-50'],
  [null, '₱0'],
  ['', '₱0'],
  ['abc', '₱0'],
])('%j is shown as %s', (amount, text) => {
  expect(formatPrice(amount)).toBe(text)
})

test('dollars are shown with their own sign', () => {
  expect(formatPrice(1234.5, 'USD')).toBe('$1,234.50')
})
