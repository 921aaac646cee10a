/**
 * Parses search parameters as plain text. The router's own parser would turn `?q=151` into a number and break
 * every check that expects text; routes convert what they need themselves.
 */
export function parseSearch(search: string): Record<string, string | string[]> {
  const result = new Map<string, string | string[]>()
  for (const [key, text] of new URLSearchParams(search)) {
    // Neither the database nor HTML can contain this character, and nobody can type it.
    const value = text.replaceAll('\0', '')
    const earlier = result.get(key)
    result.set(key, earlier === undefined ? value : [earlier, value].flat())
  }
  return Object.fromEntries(result)
}

export function stringifySearch(search: Record<string, unknown>): string {
  const params = new URLSearchParams()
  for (const [key, value] of Object.entries(search)) {
    for (const item of Array.isArray(value) ? value : [value]) {
      if (item !== undefined && item !== null) params.append(key, String(item))
    }
  }
  const text = params.toString()
  return text && `?${text}`
}
