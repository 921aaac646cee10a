/** The most common passwords, in lower case. Only whole passwords are compared. */
const COMMON_PASSWORDS = new Set([
  '12345678',
  '123456789',
  '1234567890',
  '11111111',
  'abc123',
  'abcd1234',
  'admin123',
  'baseball1',
  'football1',
  'iloveyou1',
  'letmein1',
  'password',
  'password1',
  'password123',
  'pokemon1',
  'qwerty123',
  'welcome1',
])

export const PASSWORD_ADVICE = 'Min 8 characters, with a letter and a number.'
export const PASSWORD_MISMATCH = "Passwords don't match."
export const MIN_PASSWORD_LENGTH = 8

export type PasswordCheck = {
  /** Why the password is refused. */
  blocking?: string
  /** Advice on a password that is accepted. */
  hint?: string
}

export function checkPassword(password: string): PasswordCheck {
  if (!password) return {}
  if (password.length < MIN_PASSWORD_LENGTH) return { blocking: 'Password must be at least 8 characters.' }
  if (COMMON_PASSWORDS.has(password.toLowerCase())) {
    return { blocking: 'That password is too common. Try something more unique.' }
  }
  if (!/[a-z]/i.test(password) || !/[0-9]/.test(password)) {
    return { blocking: 'Password must include at least 1 letter and 1 number.' }
  }
  if (/^[a-z0-9]+$/.test(password)) {
    return { hint: 'For better security, consider adding numbers or symbols.' }
  }
  return {}
}

/** Returns why the new password is refused, or `undefined`. */
export function validateNewPassword(password: string, repeated: string): string | undefined {
  return checkPassword(password).blocking ?? (password === repeated ? undefined : PASSWORD_MISMATCH)
}
