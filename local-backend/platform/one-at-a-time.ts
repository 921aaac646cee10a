/** Returns a function that runs `work`. If it is called during a run, however often, one more run follows. */
export function oneAtATime(name: string, work: () => Promise<void>): () => void {
  let isRunning = false
  let isDue = false

  async function run() {
    isRunning = true
    while (isDue) {
      isDue = false
      // Logs only the message, because a database error also contains the values of its statement.
      await work().catch((error: Error) => console.error(`[platform] ${name} failed: ${error.message}`))
    }
    isRunning = false
  }

  return () => {
    isDue = true
    if (!isRunning) void run()
  }
}
