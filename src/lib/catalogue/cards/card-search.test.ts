import { expect, test } from 'vitest'
import { containsCardWords } from './card-search'

test.each([
  ['4/102', true],
  ['4/1', true],
  ['004/102', true],
  ['4/1 charizard', false],
  ['14/102', false],
  ['/102', true],
])('among loaded cards, %s finds 4/102: %j', (typed, isFound) => {
  expect(containsCardWords(['Charizard', '4/102'], typed)).toBe(isFound)
})

test.each([
  ['3', true],
  ['#003', true],
  ['3.0', true],
  ['sv12-3', true],
  ['sv 12 3', true],
  ['[3/298]', true],
  ['12', false],
  ['23', false],
  ['298', false],
  ['[8/298]', false],
])('a number alone does not match a set code: %s finds sv12-3, 003/298: %j', (typed, isFound) => {
  expect(containsCardWords(['Pokégear 3.0', 'sv12-3', '003/298'], typed)).toBe(isFound)
})
