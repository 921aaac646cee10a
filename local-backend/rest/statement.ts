/**
 * Collects the parameters and aliases of an SQL statement. All values become parameters, and only names from
 * the schema are written into the SQL.
 */
export class Statement {
  readonly values: unknown[] = []
  #aliases = 0

  value(value: unknown): string {
    this.values.push(value)
    return `$${this.values.length}`
  }

  /** Returns a new alias for a table. */
  alias(): string {
    return `t${this.#aliases++}`
  }
}

export const quote = (name: string) => `"${name.replaceAll('"', '""')}"`
