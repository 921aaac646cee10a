import { expect, test } from 'vitest'
import { readQuantity, totalQuantity } from './listing-quantity'

test.each([
  ['', 1],
  ['0', 1],
  ['-3', 1],
  ['2.7', 2],
  ['1500', 999],
])('the entry %j counts as %i', (text, quantity) => {
  expect(readQuantity(text)).toBe(quantity)
})

test.each([
  [3, 2, 4, 5],
  [1, 0, 4, 4],
  [10, 2, 5, 12],
])('%i on offer with %i sold of %i make %i in all', (available, quantity_sold, quantity_total, total) => {
  expect(totalQuantity(available, { quantity_sold, quantity_total })).toBe(total)
})
