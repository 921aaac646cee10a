/**
 * Keeps a server running after an uncaught error. The error concerns only one request or connection, and the
 * end of the process would cut off all others. Call this after the start, because an error there should end
 * the process.
 */
export function surviveUncaughtErrors(name: string) {
  // Without a reader of the log, each report would fail, and its error would be reported again, for ever.
  for (const log of [process.stdout, process.stderr]) log.on('error', () => {})
  process.on('uncaughtException', (error: unknown) => {
    // Logs only the stack, because a database error also contains the values of its statement.
    console.error(`[${name}] No request handled this:`, error instanceof Error ? error.stack : error)
  })
}
