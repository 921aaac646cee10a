/** A stored row. The tables are read by name, so nothing more is known of it. */
// biome-ignore lint/suspicious/noExplicitAny: see above
export type Row = Record<string, any>

/** Every row that passes these filters, such as `{ set_id: 'eq.base1' }`. */
export type ReadTable = (table: string, filters: Record<string, string>) => Promise<Row[]>

const ROWS_PER_READ = 1000

/**
 * Lets the mocks know the sets that the demo begins with. A real provider has them too, and answers with the
 * names and prices that are already there.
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
