import { expect, test } from 'vitest'
import { convertUsdToPhp, formatPhp, formatPriceWithPhp, formatUsd, formatWholePhp } from './external-price'

test.each([
  [1234.5, '₱1,235'],
  [100, '₱100'],
  [99.999, '₱100.00'],
  ['99.5', '₱99.50'],
  [0, '₱0.00'],
  [-5, '₱-5.00'],
  ['', null],
  ['abc', null],
  [undefined, null],
])('%j pesos are shown as %s', (value, text) => {
  expect(formatPhp(value)).toBe(text)
})

test('a loss that rounds to nothing has no minus sign', () => {
  expect(formatWholePhp(-0.4)).toBe('₱0')
})

test.each([
  [1234.5, undefined, '$1,234.50'],
  [12, 'eur', '€12.00'],
  [1234.5, 'points', 'points 1234.50'],
])('%j of currency %s is shown as %s', (value, currency, text) => {
  expect(formatUsd(value, currency)).toBe(text)
})

test('without a usable rate there is no conversion', () => {
  expect(convertUsdToPhp(0, 58)).toBe(0)
  expect(convertUsdToPhp(12, -1)).toBeNull()
  expect(convertUsdToPhp(12, '')).toBeNull()
  expect(convertUsdToPhp(' ', 58)).toBeNull()
})

test.each([
  [10, 'usd', 58, null, { primary: '₱580', secondary: '$10.00 source' }],
  [10, null, null, 0.38, { primary: '$10.00', secondary: null }],
  [1000, 'JPY', 58, 0.38, { primary: '₱380', secondary: '¥1,000 source' }],
  [1000, 'JPY', 58, 0, { primary: '¥1,000', secondary: null }],
  [10, 'EUR', 58, 0.38, { primary: '€10.00', secondary: null }],
  [null, 'USD', 58, 0.38, { primary: null, secondary: null }],
])('%j %s at %j and %j shows %j', (source, currency, usdToPhp, jpyToPhp, shown) => {
  expect(formatPriceWithPhp(source, currency, usdToPhp, jpyToPhp)).toEqual(shown)
})
