import { readAllByIds } from '@/lib/backend/read-all'
import type { BackendClient } from '@/lib/backend/supabase'

type Columns = Record<string, unknown>

const isAbsent = (value: unknown) =>
  value === null ||
  value === undefined ||
  value === '' ||
  (typeof value === 'object' && Object.keys(value).length === 0)

/**
 * Returns the rows for an upsert, with stored values where the source has none. Sources differ in what they
 * know about a card, and one that knows less must not erase data from another source or an admin.
 */
export async function fillFromStored<Row extends object>(
  rows: Row[],
  { client, table, key }: { client: BackendClient; table: string; key: keyof Row & string },
): Promise<Row[]> {
  const gapsOf = (row: Row) => Object.keys(row).filter((column) => isAbsent((row as Columns)[column]))
  const gaps = [...new Set(rows.flatMap(gapsOf))]
  if (gaps.length === 0) return rows

  const stored = await readAllByIds(
    rows.map((row) => String(row[key])),
    (ids) =>
      client
        .from(table as 'dozad_cards')
        .select([key, ...gaps].join() as '*')
        .in(key as 'code', ids)
        .order(key as 'code'),
  )
  const storedByKey = new Map(stored.map((row: Columns) => [row[key], row]))
  return rows.map((row) => {
    const old = storedByKey.get(row[key])
    return old ? { ...row, ...Object.fromEntries(gapsOf(row).map((column) => [column, old[column]])) } : row
  })
}
