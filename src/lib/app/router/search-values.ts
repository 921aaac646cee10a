/**
 * Readers for search parameters, which are text in a URL but typed in links made by the app. Invalid values
 * count as absent. The checks of all routes are part of the initial bundle, so keep these small.
 *
 * `validateSearch` must return each of its keys, even those without a value: the router merges the result
 * over the raw parameters, and a missing key would let the raw value through.
 */
export function readText(value: unknown): string | undefined {
  return typeof value === 'string' && value !== '' ? value : undefined
}

export function readNumber(value: unknown): number | undefined {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined
}

/** Returns `true` or `undefined`: "false" in a URL must not switch a filter on. */
export function readFlag(value: unknown): true | undefined {
  return value && value !== 'false' && value !== '0' ? true : undefined
}

export function readChoice<T extends string>(value: unknown, choices: readonly T[]): T | undefined {
  return choices.includes(value as T) ? (value as T) : undefined
}

export function sanitizeSearchEnum<T extends string>(value: unknown, allowed: readonly T[], fallback: T): T {
  return readChoice(value, allowed) ?? fallback
}

/** Returns the values of a parameter that may have several: `a,b` or a repeated key. */
export function parseCommaList(value: unknown): string[] {
  const parts = Array.isArray(value) ? value.map(String) : typeof value === 'string' ? value.split(',') : []
  return parts.filter(Boolean)
}
