import { FastResponse } from 'srvx'

/** Every error of this backend has the shape that the client library reads. */
export interface ErrorBody {
  message: string
  code?: string
  details?: string | null
  hint?: string | null
}

export function json(body: unknown, status?: number): Response {
  return jsonText(JSON.stringify(body), status)
}

/** For JSON that Postgres has already written. */
export function jsonText(body: string | null, status = 200, headers?: Record<string, string>): Response {
  // The server sends this kind in one piece, where it would read a plain `Response` as a stream.
  return new FastResponse(body, {
    status,
    headers: { 'content-type': 'application/json; charset=utf-8', ...headers },
  })
}

/** A refusal that reaches the caller as it stands; anything else that is thrown becomes a bare 500. */
export class Refusal extends Error {
  readonly status: number
  readonly body: ErrorBody

  constructor(status: number, body: ErrorBody) {
    super(body.message)
    this.status = status
    this.body = body
  }
}
