export type Tallied<Key, Details> = { key: Key; count: number; examples: string[] } & Details

/** Counts by key, in the order in which the keys first occurred, with the first few examples of each. */
export class Tally<Key = string, Details extends object = object> {
  readonly #entries = new Map<Key, Tallied<Key, Details>>()
  readonly #maxExamples: number

  constructor(maxExamples = 0) {
    this.#maxExamples = maxExamples
  }

  /** Adds 1 to a key's count and returns the key's entry. `open` returns the details for a new key. */
  add(key: Key, example?: string, open?: () => Details): Tallied<Key, Details> {
    const entry = this.#entries.get(key) ?? {
      key,
      count: 0,
      examples: [] as string[],
      ...(open?.() as Details),
    }
    this.#entries.set(key, entry)
    entry.count++
    if (example !== undefined && entry.examples.length < this.#maxExamples) entry.examples.push(example)
    return entry
  }

  get size() {
    return this.#entries.size
  }

  countOf(key: Key): number {
    return this.#entries.get(key)?.count ?? 0
  }

  /**
   * Returns the entries, highest count first. Equal counts keep `order`, or the order of first occurrence.
   */
  ranked(order?: readonly Key[]): Tallied<Key, Details>[] {
    const entries = order ? order.flatMap((key) => this.#entries.get(key) ?? []) : [...this.#entries.values()]
    return entries.sort((a, b) => b.count - a.count)
  }
}
