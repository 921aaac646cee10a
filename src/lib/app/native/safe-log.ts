/** Logs events of the phone shell. Does nothing in production builds. */
export function safeLog(message: string, payload: unknown = '') {
  if (!import.meta.env.DEV) return
  try {
    console.log(`[Holvane] ${message}`, payload)
  } catch {
    // The shell's console may throw on values that it can't convert to text.
  }
}
