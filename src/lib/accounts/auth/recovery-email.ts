const EMAIL = /^(?!\.)(?!.*\.\.)[\w'+\-.]*[\w+-]@([a-z0-9][a-z0-9-]*\.)+[a-z]{2,}$/i
const MAX_LENGTH = 255

/**
 * Returns why no recovery link can be sent to this address, or `undefined`. Stricter than the browser's own
 * check.
 */
export function validateRecoveryEmail(email: string): string | undefined {
  if (!EMAIL.test(email)) return 'Enter a valid email'
  if (email.length > MAX_LENGTH) return `Email must be at most ${MAX_LENGTH} characters`
}
