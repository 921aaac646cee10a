import { readSameSitePath } from './same-site-path'

/** The value when it is one of the allowed texts, else the fallback. */
export function sanitizeSearchEnum<T extends string>(value: unknown, allowed: readonly T[], fallback: T): T {
  return allowed.includes(value as T) ? (value as T) : fallback
}

/** For a search check that refuses what is no text: the page's error screen shows. */
export function requireSearchText(value: unknown): string | undefined {
  if (value === undefined || typeof value === 'string') return value
  throw new Error('This address is not valid.')
}

/** The values of a filter that may name several: `a,b` or a repeated key. */
export function parseCommaList(value: unknown): string[] {
  const parts = Array.isArray(value) ? value.map(String) : typeof value === 'string' ? value.split(',') : []
  return parts.filter(Boolean)
}

/**
 * The page that a `from` value leads back to. The address was decoded once when it was read: what it holds is
 * a path whose own query is still encoded, and decoding that again would tear filters with "&" or "%" apart.
 * Only a value that was encoded as a whole once more is decoded here.
 */
export function safeDecodedFrom(raw: unknown): string | undefined {
  if (typeof raw !== 'string') return undefined
  try {
    const decoded = decodeURIComponent(raw)
    return readSameSitePath(raw.startsWith('/') ? raw : decoded)
  } catch {
    return undefined
  }
}

/** What a list puts into the links to its details, so that they lead back to exactly this list. */
export function getCurrentPathWithSearch(): string {
  return typeof window === 'undefined' ? '' : window.location.pathname + window.location.search
}
