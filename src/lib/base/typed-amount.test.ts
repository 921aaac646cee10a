import { expect, test } from 'vitest'
import { readTypedAmount } from './typed-amount'

test.each<[string, number | null]>([
  ['1500', 1500],
  ['₱1,500', 1500],
  ['PHP 1,500.50', 1500.5],
  ['Php. 1 500', 1500],
  ['1500 pesos', 1500],
  ['45k', 45000],
  ['45kk', 45000],
  ['450 kada isa', 450],
  ['₱ 1.1 K', 1100],
  ['10k 20k', null],
  ['.5', 0.5],
  ['0', 0],
  ['', null],
  ['.', null],
  ['-20', null],
  ['1000-1500', null],
  ['1000 to 1500', null],
  ['1000–1500', null],
  ['1.2.3', null],
])('"%s" is the amount %s', (text, amount) => {
  expect(readTypedAmount(text)).toBe(amount)
})
