/**
 * Returns an error's message, or the fallback if that is empty or something other than an Error
 * was thrown.
 */
export const failureMessage = (error: unknown, fallback = 'unknown') =>
  (error instanceof Error && error.message) || fallback
