import type { Query } from '../database/database.ts'
import { HttpError, jsonText } from '../http/responses.ts'
import { notOneRow } from './errors.ts'
import type { Preferences } from './preferences.ts'
import type { RowQuery } from './query.ts'
import type { Schema } from './schema.ts'

/** A parsed request, inside its caller's transaction. */
export interface Call {
  method: string
  parameters: [string, string][]
  preferences: Preferences
  /** The caller wants one object instead of a list. */
  wantsObject: boolean
  body: string
  schema: Schema
  query: Query
}

export interface StatementResult {
  /** Objects joined by commas; null without rows. */
  body: string | null
  rows: number
  /** The number of all matching rows, however many the response contains. */
  total?: number
}

/** Runs a statement that returns one row with `body`, `rows` and perhaps `total`. */
export async function readResult(call: Call, sql: string, values: unknown[]): Promise<StatementResult> {
  return (await call.query<StatementResult>(sql, values)).rows[0]!
}

/**
 * Returns the response to a read. The "Content-Range" header tells which rows it contains, and of how many.
 */
export function replyWithRows(
  call: Call,
  { body, rows, total }: StatementResult,
  { offset }: RowQuery,
): Response {
  if (total !== undefined && offset > total) {
    throw new HttpError(416, {
      code: 'PGRST103',
      message: 'Requested range not satisfiable',
      details: `An offset of ${offset} was requested, but there are only ${total} rows.`,
    })
  }
  const range = rows > 0 ? `${offset}-${offset + rows - 1}` : '*'
  const status = total !== undefined && rows < total ? 206 : 200
  const headers = { 'content-range': `${range}/${total ?? '*'}` }
  if (call.method === 'HEAD') return jsonText(null, status, headers)
  return jsonText(writeBody(call, body, rows), status, headers)
}

export function writeBody(call: Call, body: string | null, rows: number): string {
  if (!call.wantsObject) return `[${body ?? ''}]`
  if (rows !== 1) throw notOneRow(rows)
  return body!
}

/**
 * Parses a request's body. Returns its value, and its JSON as rewritten by JavaScript, because Postgres would
 * write out every digit of a number such as 1e100000.
 */
export function parseBody(text: string) {
  try {
    const value: unknown = JSON.parse(text)
    return { value, json: JSON.stringify(value) }
  } catch {
    throw invalidBody('Empty or invalid json')
  }
}

export const invalidBody = (message: string) => new HttpError(400, { code: 'PGRST102', message })

export const methodNotAllowed = (message: string) => new HttpError(405, { code: 'PGRST101', message })
