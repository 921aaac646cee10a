/**
 * Readers for the values of an address, which are text there and typed where a link was made in the app. What
 * does not make sense reads as absent. Every route's check is part of the first load, so these stay this small.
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

/** A key without a value would count as a difference between two addresses. */
export function dropMissing<T extends object>(search: T): T {
  return Object.fromEntries(Object.entries(search).filter(([, value]) => value !== undefined)) as T
}
