import { isRecord } from '@/lib/base/own-keys'
import { type CardApiRecord, cardApiBase } from './card-api-values.server'

/** A deck's cards are looked up one after the other, so a silent API must not hold each of them for long. */
const TIMEOUT = 4000

/** The API answered, but with neither cards nor "not found". */
export class CardApiError extends Error {
  readonly status: number

  constructor(status: number, code: string) {
    super(`DOZAD API ${status} for ${code}`)
    this.status = status
  }
}

/** Every printing that the public One Piece card API has of a code. */
export async function fetchCardPrintings(code: string): Promise<CardApiRecord[]> {
  const response = await fetch(`${cardApiBase()}/api/sets/card/${encodeURIComponent(code)}/`, {
    headers: { Accept: 'application/json' },
    signal: AbortSignal.timeout(TIMEOUT),
  })
  if (!response.ok) {
    await response.body?.cancel()
    if (response.status === 404) return []
    throw new CardApiError(response.status, code)
  }
  const body: unknown = await response.json()
  return Array.isArray(body) ? body.filter(isRecord) : []
}
