/** Highest price at which anything can be offered or sold, in pesos. */
export const MAX_PRICE = 100_000_000

/** Whether a text is a valid price. Prices are rounded to the centavo, and must not become 0. */
export function isPrice(text: string): boolean {
  const price = Number(text)
  return price >= 0.005 && price <= MAX_PRICE
}
