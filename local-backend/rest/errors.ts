import type { Caller } from '../database/database.ts'
import { HttpError } from '../http/responses.ts'

/**
 * HTTP statuses by the start of the database error's code, longest first. All other codes become a 400,
 * except 42501 (see `toHttpError`).
 */
const STATUSES: [string, number][] = [
  ['23503', 409],
  ['23505', 409],
  ['25006', 405],
  ['42883', 404],
  ['42P01', 404],
  ['42P17', 500],
  ['P0001', 400],
  ['28', 403],
  ['0L', 403],
  ['0P', 403],
  ['08', 503],
  ['53', 503],
  ['25', 500],
  ['40', 500],
  ['54', 500],
  ['55', 500],
  ['57', 500],
  ['58', 500],
  ['P0', 500],
  ['XX', 500],
]

/**
 * Converts a database error to an `HttpError` with all four keys that clients read. It keeps the message,
 * because triggers write messages for users.
 */
export function toHttpError(error: unknown, caller: Caller): unknown {
  const { code, message, detail, hint } = error as { [key: string]: string | undefined }
  if (error instanceof HttpError)
    return new HttpError(error.status, { details: null, hint: null, ...error.body })
  if (!code || !/^[0-9A-Z]{5}$/.test(code)) return error
  // Visitors get a 401, because signing in may help.
  const forbidden = caller.role === 'anon' ? 401 : 403
  const status =
    code === '42501' ? forbidden : (STATUSES.find(([prefix]) => code.startsWith(prefix))?.[1] ?? 400)
  return new HttpError(status, { code, message: message ?? '', details: detail ?? null, hint: hint ?? null })
}

/**
 * Returns the error for a request that wants one object, but finds several or none. Throwing it rolls back
 * the request's changes.
 */
export function notOneRow(count: number): HttpError {
  return new HttpError(406, {
    code: 'PGRST116',
    message: 'Cannot coerce the result to a single JSON object',
    details: `The result contains ${count} rows`,
  })
}
