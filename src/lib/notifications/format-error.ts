/** Returns a value as JSON for diagnostics, or as plain text if JSON can't represent it. */
export function toJson(value: unknown, indent?: number): string {
  try {
    return JSON.stringify(value, null, indent) ?? String(value)
  } catch {
    return String(value)
  }
}

/** Returns an error's name and message. By default, adds the stack, and indents JSON for readability. */
export function formatError(error: unknown, { isDetailed = true } = {}): string {
  if (typeof error === 'string') return error
  if (!(error instanceof Error)) return toJson(error, isDetailed ? 2 : undefined)
  return `${error.name}: ${error.message}${isDetailed && error.stack ? `\n${error.stack}` : ''}`
}
