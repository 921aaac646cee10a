/**
 * Reduces a typed amount to its number: "₱1,500", "PHP 1,500" and "1500 pesos" all become 1500. Two numbers,
 * as in "1000 to 1500", are never joined.
 */
export const cleanAmount = (typed: string) =>
  typed
    .replace(/php\.|[,\s]/gi, '')
    .replace(/(?<=\d)[^\d.]+(?=\d)/g, '-')
    .replace(/[^\d.-]/g, '')

/** Returns `null` for an empty field, and for what is no amount, such as "-5" or "1000-1500". */
export function readTypedAmount(typed: string): number | null {
  const text = cleanAmount(typed)
  const amount = Number(text)
  return text !== '' && amount >= 0 ? amount : null
}
