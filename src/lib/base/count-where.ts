export const countWhere = <Item>(items: readonly Item[], isCounted: (item: Item) => unknown) =>
  items.filter(isCounted).length
