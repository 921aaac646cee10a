import { HttpError } from '../http/responses.ts'

export type Row = Record<string, unknown>

export interface Filter {
  column: string
  operator: keyof typeof OPERATORS
  /** In the format of Postgres's JSON, so that they can be compared with a row's values. */
  values: unknown[]
}

type Comparable = string | number

// Times and dates can be compared as text, because their format in Postgres's JSON sorts chronologically.
const OPERATORS = {
  eq: (value: unknown, [wanted]: unknown[]) => value === wanted,
  neq: (value: unknown, [wanted]: unknown[]) => value !== wanted,
  lt: (value: unknown, [limit]: unknown[]) => (value as Comparable) < (limit as Comparable),
  lte: (value: unknown, [limit]: unknown[]) => (value as Comparable) <= (limit as Comparable),
  gt: (value: unknown, [limit]: unknown[]) => (value as Comparable) > (limit as Comparable),
  gte: (value: unknown, [limit]: unknown[]) => (value as Comparable) >= (limit as Comparable),
  in: (value: unknown, wanted: unknown[]) => wanted.includes(value),
}

// Supabase has the same limit.
const MAX_VALUES = 100

/** Reads `column=operator.value`; the values are still text. */
export function parseFilter(text: string): Filter & { values: string[] } {
  const [, column, operator, value] = text.match(/^(\w+)=(eq|neq|lt|lte|gt|gte|in)\.(.+)$/s) ?? []
  const list = operator === 'in' ? value?.match(/^\((.+)\)$/s)?.[1] : value
  const values = list?.match(/"(?:[^"\\]|\\.)*"|[^,"]+/gs)?.map(unquote)
  if (!column || !values || values.length > (operator === 'in' ? MAX_VALUES : 1))
    throw new HttpError(400, { message: `This filter is not supported: ${text}` })
  return { column, operator: operator as Filter['operator'], values }
}

/** Whether a row passes the filter. As in SQL, a missing value is neither equal nor unequal to anything. */
export function matches({ column, operator, values }: Filter, row: Row): boolean {
  const value = row[column]
  return value !== null && value !== undefined && OPERATORS[operator](value, values)
}

function unquote(text: string): string {
  return text.startsWith('"') ? text.slice(1, -1).replaceAll(/\\(.)/gs, '$1') : text
}
