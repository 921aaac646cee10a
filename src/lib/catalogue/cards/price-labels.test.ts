import { expect, test } from 'vitest'
import { formatConditionLabel, formatVariantLabel } from './price-labels'

test.each([
  ['reverseHolofoil', 'Reverse Holofoil'],
  ['firstEditionHolofoil', '1st Edition Holofoil'],
  ['unlimited_holofoil', 'Unlimited Holofoil'],
  ['NM', 'Nm'],
  [' ', '—'],
])('variant %j reads "%s"', (variant, label) => {
  expect(formatVariantLabel(variant)).toBe(label)
})

test.each([
  ['nm', 'Near Mint (NM)'],
  ['DAMAGED', 'Damaged (DM)'],
  ['near_mint', 'Near Mint'],
  ['constructor', 'Constructor'],
  [null, '—'],
])('condition %j reads "%s"', (condition, label) => {
  expect(formatConditionLabel(condition)).toBe(label)
})
