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

/** A whole list is several megabytes. */
const LIST_TIMEOUT = 60_000

/** Every printing of the card sets, or of the starter decks. A row that is no record is kept as an empty one. */
export async function fetchApiList(path: '/api/allSetCards/' | '/api/allSTCards/'): Promise<CardApiRecord[]> {
  const response = await fetch(cardApiBase() + path, {
    headers: { Accept: 'application/json' },
    signal: AbortSignal.timeout(LIST_TIMEOUT),
  })
  if (!response.ok) {
    await response.body?.cancel()
    throw new Error(`DOZAD ${path} → ${response.status}`)
  }
  const body: unknown = await response.json()
  return Array.isArray(body) ? body.map((row) => (isRecord(row) ? row : {})) : []
}
