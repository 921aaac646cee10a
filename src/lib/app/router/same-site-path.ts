/**
 * Returns the value if it is a path on this site, else `undefined`. Browsers read "//host" and "/\host" as
 * another site. They also drop tabs and line breaks and resolve dots, which turns "/<tab>/host" and
 * "/.//host" into "//host".
 */
export function readSameSitePath(value: unknown): string | undefined {
  if (typeof value !== 'string' || !/^\/(?![/\\])/.test(value)) return undefined
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
  if (/[\u0000-\u001f\u007f]/.test(value)) return undefined
  return new URL(value, 'https://site.invalid').pathname.startsWith('//') ? undefined : value
}

/**
 * Returns the path in a `from` search parameter. It was already decoded once with the URL, and its own query
 * is still encoded: decoding that again would break filters that contain "&" or "%". Only a value that was
 * encoded twice as a whole is decoded here.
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

/**
 * Returns the open page's path and query. Lists pass it as `from` to their detail pages, which then lead back
 * to exactly this list.
 */
export function getCurrentPathWithSearch(): string {
  return typeof window === 'undefined' ? '' : window.location.pathname + window.location.search
}
