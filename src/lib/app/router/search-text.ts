/**
 * Search parameters as plain text. The router's own parser would turn `?q=151` into a number and break
 * every check that expects text; routes convert what they need themselves.
 */
export function parseSearch(search: string): Record<string, string | string[]> {
  const result: Record<string, string | string[]> = {}
  for (const [key, value] of new URLSearchParams(search)) {
    const earlier = result[key]
    result[key] = earlier === undefined ? value : [earlier, value].flat()
  }
  return result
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
