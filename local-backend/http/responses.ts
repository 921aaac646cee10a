import { FastResponse } from 'srvx'

/** The body of every error response, in the format that the client library expects. */
export interface ErrorBody {
  message: string
  code?: string
  details?: string | null
  hint?: string | null
}

export function json(body: unknown, status?: number): Response {
  return jsonText(JSON.stringify(body), status)
}

/** Returns a response with JSON that Postgres has already written. */
export function jsonText(body: string | null, status = 200, headers?: Record<string, string>): Response {
  // The server sends this kind in one piece, where it would read a plain `Response` as a stream.
  return new FastResponse(body, {
    status,
    headers: { 'content-type': 'application/json; charset=utf-8', ...headers },
  })
}

/** An error whose status and body are sent to the client; every other error becomes a bare 500. */
export class Refusal extends Error {
  readonly status: number
  readonly body: ErrorBody

  constructor(status: number, body: ErrorBody) {
    super(body.message)
    this.status = status
    this.body = body
  }
}
