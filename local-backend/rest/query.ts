/** A column, or a value inside a JSON column. */
export interface Field {
  column: string
  /** Steps into a JSON column: `data->translation->>name`. */
  path: { key: string; asText: boolean }[]
}

export type Condition =
  | { kind: 'group'; joiner: 'and' | 'or'; negated: boolean; conditions: Condition[] }
  | {
      kind: 'test'
      field: Field
      operator: string
      /** `like(any).{a,b}` compares with every value of a list. */
      quantifier?: 'any' | 'all'
      negated: boolean
      /** A list for `in`. */
      value: string | string[]
    }

export interface OrderKey {
  field: Field
  descending: boolean
  nulls?: 'first' | 'last'
}

export type SelectItem =
  { kind: 'all' } | { kind: 'field'; field: Field; name: string } | { kind: 'embed'; embed: Embed }

/** Rows of a related table inside each row. */
export interface Embed {
  /** The key in the response, and the name by which filters and limits refer to it. */
  name: string
  /** The name of a table, of a foreign key or of its column. */
  target: string
  hint?: string
  /** Whether rows without a match are left out. */
  inner: boolean
  rows: RowQuery
}

/** The parsed query string of a request. Nothing in it has been checked against the schema yet. */
export interface RowQuery {
  select: SelectItem[]
  where: Condition[]
  order: OrderKey[]
  limit?: number
  offset: number
}
