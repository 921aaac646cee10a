/**
 * The text as a path of this site, else undefined. Browsers read "//host" and "/\host" as another site, and
 * they drop control characters, so "/<tab>/host" would become one. So would "/.//host", once its dots are resolved.
 */
export function readSameSitePath(value: unknown): string | undefined {
  if (typeof value !== 'string' || !/^\/(?![/\\])/.test(value)) return undefined
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
  if (/[\u0000-\u001f\u007f]/.test(value)) return undefined
  return new URL(value, 'https://site.invalid').pathname.startsWith('//') ? undefined : value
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
