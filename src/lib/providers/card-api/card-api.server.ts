import { isRecord } from '@/lib/base/own-keys'
import { requestProvider } from '../request-provider.server'
import { type CardApiRecord, cardApiBase } from './card-api-values.server'

/** Short, since a deck's cards are looked up one by one, and an unresponsive API delays each of them. */
const TIMEOUT = 4000
/** Long, since a whole list is several megabytes. */
const LIST_TIMEOUT = 60_000

/** Thrown if the API responds with an error other than "not found". */
export class CardApiError extends Error {
  readonly status: number

  constructor(status: number, code: string) {
    super(`DOZAD API ${status} for ${code}`)
    this.status = status
  }
}

const askCardApi = (path: string, timeoutMs: number) =>
  requestProvider(cardApiBase() + path, { headers: { Accept: 'application/json' }, timeoutMs })

/** Fetches all printings of a code from the public One Piece card API. */
export async function fetchCardPrintings(code: string): Promise<CardApiRecord[]> {
  const list = code.startsWith('P-') ? 'promos' : 'sets'
  const answer = await askCardApi(`/api/${list}/card/${encodeURIComponent(code)}/`, TIMEOUT)
  if (answer.status === 404) return []
  if (!answer.ok) throw new CardApiError(answer.status, code)
  const body: unknown = JSON.parse(answer.text)
  return Array.isArray(body) ? body.filter(isRecord) : []
}

/** Fetches all printings of the card sets or the starter decks. A malformed row becomes an empty record. */
export async function fetchApiList(path: '/api/allSetCards/' | '/api/allSTCards/'): Promise<CardApiRecord[]> {
  const answer = await askCardApi(path, LIST_TIMEOUT)
  if (!answer.ok) throw new Error(`DOZAD ${path} → ${answer.status}`)
  const body: unknown = JSON.parse(answer.text)
  return Array.isArray(body) ? body.map((row) => (isRecord(row) ? row : {})) : []
}
