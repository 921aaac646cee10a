/** Returns a generator of the ids "sim-1", "sim-2" and so on. */
export function createSimIds(): () => string {
  let count = 0
  return () => `sim-${++count}`
}

/** The id generator shared by all batches and dry runs of a page. */
export const uid = createSimIds()
