import { FastResponse } from 'srvx'

/**
 * The body of an `HttpError`, in the format of Supabase's REST API. Storage adds fields, and sign-in converts
 * it to its own format.
 */
export interface ErrorBody {
  message: string
  code?: string
  details?: string | null
  hint?: string | null
}

export function json(body: unknown, status?: number): Response {
  return jsonText(JSON.stringify(body), status)
}

/** Returns a response with JSON that is already text, such as rows that Postgres has converted. */
export function jsonText(body: string | null, status = 200, headers?: Record<string, string>): Response {
  // The server sends a `FastResponse` in one piece, but would read a plain `Response` as a stream.
  return new FastResponse(body, {
    status,
    headers: { 'content-type': 'application/json; charset=utf-8', ...headers },
  })
}

/** An error whose status and body are meant for the client; unexpected errors become a bare 500. */
export class HttpError extends Error {
  readonly status: number
  readonly body: ErrorBody

  constructor(status: number, body: ErrorBody) {
    super(body.message)
    this.status = status
    this.body = body
  }
}
