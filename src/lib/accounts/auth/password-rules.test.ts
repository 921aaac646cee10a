import { expect, test } from 'vitest'
import { checkPassword } from './password-rules'

const TOO_SHORT = 'Password must be at least 8 characters.'
const TOO_COMMON = 'That password is too common. Try something more unique.'
const TOO_PLAIN = 'Password must include at least 1 letter and 1 number.'
const COULD_BE_BETTER = 'For better security, consider adding numbers or symbols.'

test.each([
  ['', {}],
  ['abc1234', { blocking: TOO_SHORT }],
  ['PassWord123', { blocking: TOO_COMMON }],
  ['93817264', { blocking: TOO_PLAIN }],
  ['charizards', { blocking: TOO_PLAIN }],
  ['éàüñôïçê1', { blocking: TOO_PLAIN }],
  ['charizard7', { hint: COULD_BE_BETTER }],
  ['Charizard7', {}],
  ['chari zard7', {}],
  ['charizàrd7', {}],
])('%j', (password, result) => {
  expect(checkPassword(password)).toEqual(result)
})
