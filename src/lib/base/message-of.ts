/** What a failure says about itself, whatever was thrown. */
export const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error))

/** The message of an error, or the fallback when it has none or something else was thrown. */
export const failureMessage = (error: unknown, fallback = 'unknown') =>
  (error instanceof Error && error.message) || fallback
