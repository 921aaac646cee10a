import { messageOf } from './message-of'

/** Writes one console line for a failed query. Never throws, whatever it is given. */
export function logQueryError(feature: string, queryName: string, error: unknown, context: object = {}) {
  try {
    const message = messageOf(error)
    console.error(`[${feature}] ${queryName} failed:`, message, context)
  } catch {
    // Some values can't be converted to text.
  }
}
