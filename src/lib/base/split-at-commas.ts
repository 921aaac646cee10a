/** Returns the trimmed entries of a typed list, without the empty ones. */
export function splitAtCommas(text: string): string[] {
  return text
    .split(',')
    .map((entry) => entry.trim())
    .filter(Boolean)
}
