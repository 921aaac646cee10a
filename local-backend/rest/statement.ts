/** A statement that grows: values become parameters, and only names from the schema are written into it. */
export class Statement {
  readonly values: unknown[] = []
  #aliases = 0

  value(value: unknown): string {
    this.values.push(value)
    return `$${this.values.length}`
  }

  /** A new name for the rows of a table. */
  alias(): string {
    return `t${this.#aliases++}`
  }
}

export const quote = (name: string) => `"${name.replaceAll('"', '""')}"`
