import { Refusal } from '../http/responses.ts'

/** The hosted storage answers every refusal with status 400 and names the real one in the body. */
export class StorageRefusal extends Refusal {
  constructor(statusCode: number, error: string, message: string) {
    const body = { statusCode: String(statusCode), error, message }
    super(400, body)
  }
}

export const objectNotFound = () => new StorageRefusal(404, 'not_found', 'Object not found')
