/**
 * The text as a path of this site, else undefined. Browsers read "//host" and "/\host" as another site, and
 * they drop control characters, so "/<tab>/host" would become one.
 */
export function readSameSitePath(value: unknown): string | undefined {
  if (typeof value !== 'string' || !/^\/(?![/\\])/.test(value)) return undefined
  // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
  if (/[\u0000-\u001f\u007f]/.test(value)) return undefined
  return value
}
