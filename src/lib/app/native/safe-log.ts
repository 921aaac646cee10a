/** Tells a developer how the phone shell starts; built pages say nothing. */
export function safeLog(message: string, payload: unknown = '') {
  if (!import.meta.env.DEV) return
  try {
    console.log(`[Holvane] ${message}`, payload)
  } catch {
    // The shell's console may refuse what it cannot turn into text.
  }
}
