/** Returns a function that runs `work`. All calls during a run together cause one more run after it. */
export function oneAtATime(name: string, work: () => Promise<void>): () => void {
  let isRunning = false
  let isDue = false

  async function run() {
    isRunning = true
    while (isDue) {
      isDue = false
      // Only the message: a database error also contains the values of its statement.
      await work().catch((error: Error) => console.error(`[platform] ${name} failed: ${error.message}`))
    }
    isRunning = false
  }

  return () => {
    isDue = true
    if (!isRunning) void run()
  }
}
