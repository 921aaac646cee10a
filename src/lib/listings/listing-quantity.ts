const MAX_QUANTITY = 999

/** Reads a quantity field; an empty one means a single copy. */
export function readQuantity(text: string): number {
  const quantity = Number.parseInt(text, 10) || 1
  return Math.min(Math.max(quantity, 1), MAX_QUANTITY)
}

/**
 * Returns how many copies have been listed in total if `available` are on offer now. The total never shrinks.
 */
export function totalQuantity(
  available: number,
  listing: { quantity_sold: number | null; quantity_total: number | null },
): number {
  return Math.max(available + (listing.quantity_sold ?? 0), listing.quantity_total ?? 1)
}
