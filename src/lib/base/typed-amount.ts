/**
 * Reduces a typed amount to its number: "₱1,500", "PHP 1,500", "1500 pesos" and "1.5k" all become 1500. Two
 * numbers with a word or a dash between them, as in "1000 to 1500", are never joined.
 */
export const cleanAmount = (typed: string) =>
  typed
    .replace(/php\.|,/gi, '')
    .replace(
      /(?<![\d.])(\d+(?:\.\d+)?|\.\d+) ?k+\b/gi,
      (_, thousands) => `${Math.round(thousands * 1e5) / 100}k`,
    )
    .replace(/\s/g, '')
    .replace(/(?<=\d)[^\d.]+(?=\d)/g, '-')
    .replace(/[^\d.-]/g, '')

/** Returns `null` for an empty field, and for text that isn't an amount, such as "-5" or "1000-1500". */
export function readTypedAmount(typed: string): number | null {
  const text = cleanAmount(typed)
  const amount = Number(text)
  return text !== '' && amount >= 0 ? amount : null
}
