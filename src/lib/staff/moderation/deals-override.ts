/**
 * Returns the whole number that the text starts with, or null for an empty text, which clears the override.
 */
export function parseDealsOverride(text: string): number | null | 'invalid' {
  if (text.trim() === '') return null
  const count = Number.parseInt(text, 10)
  return count >= 0 ? count : 'invalid'
}
