/**
 * Keeps a server going when an error reaches no handler. It belongs to one request or one connection, and the end of
 * the process would cut off all the others. To be called when the start is over: its errors do end the process.
 */
export function outliveErrors(name: string) {
  process.on('uncaughtException', (error: unknown) => {
    // Only the stack: an error of the database carries the values of its statement along.
    console.error(`[${name}] No request handled this:`, error instanceof Error ? error.stack : error)
  })
}
