/** Returns the message of anything that was thrown. */
export const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error))

/** Returns the message of an error, or the fallback if it has none or something else was thrown. */
export const failureMessage = (error: unknown, fallback = 'unknown') =>
  (error instanceof Error && error.message) || fallback
