/**
 * Collects the parameters and aliases of an SQL statement. All values become parameters. Of a request's
 * names, only those in the schema and quoted aliases are written into the SQL.
 */
export class Statement {
  readonly values: unknown[] = []
  #aliases = 0

  value(value: unknown): string {
    this.values.push(value)
    return `$${this.values.length}`
  }

  alias(): string {
    return `t${this.#aliases++}`
  }
}

export const quote = (name: string) => `"${name.replaceAll('"', '""')}"`
