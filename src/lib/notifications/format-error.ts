/** For diagnostics, where a value that JSON can't hold is still worth its text. */
export function toJson(value: unknown, indent?: number): string {
  try {
    return JSON.stringify(value, null, indent) ?? String(value)
  } catch {
    return String(value)
  }
}

/** A failure with its name. Reports that people read add the stack and indent. */
export function formatError(error: unknown, { isDetailed = true } = {}): string {
  if (typeof error === 'string') return error
  if (!(error instanceof Error)) return toJson(error, isDetailed ? 2 : undefined)
  return `${error.name}: ${error.message}${isDetailed && error.stack ? `\n${error.stack}` : ''}`
}
