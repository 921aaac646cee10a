/** The last row of the previous page; `null` asks for the first page. */
export type Cursor = { created_at: string; id: string } | null

type Read<Self> = {
  lte(column: 'created_at', value: string): Self
  or(filters: string): Self
  order(column: 'created_at' | 'id', options: { ascending: boolean }): Self
  limit(count: number): Self
}

/**
 * Keyset pagination, newest rows first. A page starts after the last row seen, not at an offset, so that no
 * row is repeated or skipped if others are added or deleted in the meantime.
 */
export function newestFirst(pageSize: number) {
  return {
    page<Self extends Read<Self>>(read: Self, after: Cursor): Self {
      const rest = after
        ? read.lte('created_at', after.created_at).or(`created_at.lt.${after.created_at},id.lt.${after.id}`)
        : read
      return rest.order('created_at', { ascending: false }).order('id', { ascending: false }).limit(pageSize)
    },
    /** For `infiniteQueryOptions`. */
    options: {
      initialPageParam: null as Cursor,
      getNextPageParam: (rows: NonNullable<Cursor>[]): Cursor => {
        const last = rows[pageSize - 1]
        return last ? { created_at: last.created_at, id: last.id } : null
      },
    },
  }
}
