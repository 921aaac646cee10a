import { expect, test } from 'vitest'
import { validateRecoveryEmail } from './recovery-email'
import { describeSignUpError } from './sign-up-error'

test.each([
  ['User already registered', 'Account already exists. Please sign in.'],
  [
    'duplicate key value violates UNIQUE constraint on username',
    'Username already taken. Try a different display name.',
  ],
  [
    'Database error saving new user',
    "We couldn't create your account right now. Please try again in a moment.",
  ],
  ['Email rate limit exceeded', 'Email rate limit exceeded'],
])('the sign-up error %j', (message, shown) => {
  expect(describeSignUpError(new Error(message))).toBe(shown)
})

test('a recovery link goes only to a complete address', () => {
  const refused = ['ana@localhost', '.ana@mail.test', 'ana.@mail.test', 'a..na@mail.test', 'ana@-mail.test']
  for (const email of refused) expect(validateRecoveryEmail(email), email).toBe('Enter a valid email')
  for (const email of ["o'ana+tcg_1@mail.example.ph", 'a@b.co']) {
    expect(validateRecoveryEmail(email), email).toBeUndefined()
  }
  expect(validateRecoveryEmail(`${'a'.repeat(250)}@mail.test`)).toMatch(/255/)
})
