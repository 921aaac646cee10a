/** The entries of a typed list, trimmed and without the empty ones. */
export function splitAtCommas(text: string): string[] {
  return text
    .split(',')
    .map((entry) => entry.trim())
    .filter(Boolean)
}
