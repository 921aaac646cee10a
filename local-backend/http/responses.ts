/** Every error of this backend has the shape that the client library reads. */
export interface ErrorBody {
  message: string
  code?: string
  details?: string | null
  hint?: string | null
}

export function json(body: unknown, status = 200, headers?: HeadersInit): Response {
  return text(JSON.stringify(body), status, headers)
}

/** For JSON that Postgres has already written. */
export function text(body: string | null, status = 200, headers?: HeadersInit): Response {
  const response = new Response(body, { status, headers })
  if (
    !response.headers.has('content-type') ||
    response.headers.get('content-type')?.startsWith('text/plain')
  ) {
    response.headers.set('content-type', 'application/json; charset=utf-8')
  }
  return response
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
