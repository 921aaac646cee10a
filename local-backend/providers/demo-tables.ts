/** A row of any table. Tables are read by name, so the types of their columns are unknown. */
// biome-ignore lint/suspicious/noExplicitAny: see above
export type Row = Record<string, any>

/** Returns all rows that match these filters, such as `{ set_id: 'eq.base1' }`. */
export type ReadTable = (table: string, filters: Record<string, string>) => Promise<Row[]>

const ROWS_PER_READ = 1000

/**
 * Returns a function with which mocks read the demo's tables. A real provider knows the demo's sets, too, so
 * the mocks return the names and prices that are already stored.
 */
export const readTablesOf =
  ({ url, serviceRoleKey }: { url: string; serviceRoleKey: string }): ReadTable =>
  async (table, filters) => {
    const rows: Row[] = []
    for (;;) {
      const query = new URLSearchParams({
        ...filters,
        limit: String(ROWS_PER_READ),
        offset: String(rows.length),
      })
      const answer = await fetch(`${url}/rest/v1/${table}?${query}`, {
        headers: { apikey: serviceRoleKey, authorization: `Bearer ${serviceRoleKey}` },
      })
      if (!answer.ok) throw new Error(`The demo's ${table}: ${await answer.text()}`)
      const page = (await answer.json()) as Row[]
      rows.push(...page)
      if (page.length < ROWS_PER_READ) return rows
    }
  }
