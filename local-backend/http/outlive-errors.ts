/**
 * Keeps a server running after an uncaught error, which belongs to one request or connection: the end of the
 * process would cut off all others. Call this after the start, whose errors should end it.
 */
export function outliveErrors(name: string) {
  process.on('uncaughtException', (error: unknown) => {
    // Only the stack: a database error also contains the values of its statement.
    console.error(`[${name}] No request handled this:`, error instanceof Error ? error.stack : error)
  })
}
