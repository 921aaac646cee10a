/**
 * Readers for the values of an address, which are text there and typed where a link was made in the app. What
 * does not make sense reads as absent. Every route's check is part of the first load, so these stay this small.
 *
 * A check returns each of its keys, also those without a value: the router lays its answer over the raw address,
 * and a key that is missing would let the raw value through.
 */
export function readText(value: unknown): string | undefined {
  return typeof value === 'string' && value !== '' ? value : undefined
}

export function readNumber(value: unknown): number | undefined {
  const number = typeof value === 'string' && value.trim() !== '' ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined
}

/** True or absent: "false" in an address must not switch a filter on. */
export function readFlag(value: unknown): true | undefined {
  return value && value !== 'false' && value !== '0' ? true : undefined
}

export function readChoice<T extends string>(value: unknown, choices: readonly T[]): T | undefined {
  return choices.includes(value as T) ? (value as T) : undefined
}

/** The value when it is one of the allowed texts, else the fallback. */
export function sanitizeSearchEnum<T extends string>(value: unknown, allowed: readonly T[], fallback: T): T {
  return readChoice(value, allowed) ?? fallback
}

/** The values of a filter that may name several: `a,b` or a repeated key. */
export function parseCommaList(value: unknown): string[] {
  const parts = Array.isArray(value) ? value.map(String) : typeof value === 'string' ? value.split(',') : []
  return parts.filter(Boolean)
}
