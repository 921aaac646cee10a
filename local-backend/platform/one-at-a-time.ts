/** Starts `work` when asked. Whoever asks while it runs gets one more run after it, however many they are. */
export function oneAtATime(name: string, work: () => Promise<void>): () => void {
  let isRunning = false
  let isDue = false

  async function run() {
    isRunning = true
    while (isDue) {
      isDue = false
      // Only the message: an error of the database carries the values of its statement along.
      await work().catch((error: Error) => console.error(`[platform] ${name} failed: ${error.message}`))
    }
    isRunning = false
  }

  return () => {
    isDue = true
    if (!isRunning) void run()
  }
}
