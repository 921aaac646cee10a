export const countOf = <Item>(items: readonly Item[], isCounted: (item: Item) => unknown) =>
  items.filter(isCounted).length
