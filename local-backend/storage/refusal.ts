import { Refusal } from '../http/responses.ts'

/** As in Supabase's storage, every refusal has the status 400, and its body contains the real one. */
export class StorageRefusal extends Refusal {
  constructor(statusCode: number, error: string, message: string) {
    const body = { statusCode: String(statusCode), error, message }
    super(400, body)
  }
}

export const objectNotFound = () => new StorageRefusal(404, 'not_found', 'Object not found')
