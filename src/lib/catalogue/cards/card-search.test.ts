import { expect, test } from 'vitest'
import { holdsCardWords } from './card-search'

test.each([
  ['4/102', true],
  ['4/1', true],
  ['004/102', true],
  ['4/1 charizard', false],
  ['14/102', false],
  ['/102', true],
])('among loaded cards, %s finds 4/102: %j', (typed, isFound) => {
  expect(holdsCardWords(['Charizard', '4/102'], typed)).toBe(isFound)
})
