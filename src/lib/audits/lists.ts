export const distinct = <Item>(items: readonly Item[]) => [...new Set(items)]

/** Returns the keys whose condition is truthy, in their order. */
export const truthyKeys = <Key extends string>(conditions: Record<Key, unknown>) =>
  (Object.keys(conditions) as Key[]).filter((key) => conditions[key])

export const byCode = (a: { code: string }, b: { code: string }) => a.code.localeCompare(b.code)
