/** An unknown amount (`null`) counts as 0. */
export const sumOf = <Item>(items: readonly Item[], amountOf: (item: Item) => number | null) =>
  items.reduce((sum, item) => sum + (amountOf(item) ?? 0), 0)
