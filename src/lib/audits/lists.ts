export const distinct = <Item>(items: readonly Item[]) => [...new Set(items)]

export const sumOf = <Item>(items: readonly Item[], read: (item: Item) => number) =>
  items.reduce((sum, item) => sum + read(item), 0)

/** The keys whose condition holds, in their order. */
export const thoseThatHold = <Key extends string>(conditions: Record<Key, unknown>) =>
  (Object.keys(conditions) as Key[]).filter((key) => conditions[key])

export const byCode = (a: { code: string }, b: { code: string }) => a.code.localeCompare(b.code)
