import { HttpError } from '../http/responses.ts'

/** An error of the storage service. As in Supabase, the HTTP status is 400, and the body has the real one. */
export class StorageError extends HttpError {
  constructor(statusCode: number, error: string, message: string) {
    const body = { statusCode: String(statusCode), error, message }
    super(400, body)
  }
}

export const objectNotFound = () => new StorageError(404, 'not_found', 'Object not found')
