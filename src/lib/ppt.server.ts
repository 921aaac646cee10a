/*
 * Calls the PokemonPriceTracker API with the key and base URL from the environment. The
 * `fetchPpt…` functions build a path and a query and hand them to `pptFetch`, which checks the
 * settings, sends the request through `requestPpt` and returns the parsed JSON or throws.
 * `pingPpt` uses the same request but turns each outcome into a result for display.
 */
import type { Json } from '@/lib/backend/database-types'
import { failureMessage } from '@/lib/base/message-of'
import { requestProvider } from '@/lib/providers/request-provider.server'
import { buildUrl } from '@/lib/providers/scrydex/client.server'
import type { Query } from '@/lib/providers/scrydex/game'

export const KEY_MISSING = 'PokemonPriceTracker API key not configured'
/**
 * Asks for a single set, which keeps the test's response small.
 */
const PING_ENDPOINT = '/api/v2/sets?limit=1'
/**
 * A status that isn't listed here gets a general message with the start of the response's text.
 */
const PING_MESSAGES: Record<number, string> = {
  401: 'Invalid API key (401)',
  404: 'Endpoint mismatch (404) — not an invalid key',
}

export type PptConfig = { configured: boolean; hasApiKey: boolean; baseUrl: string }

/** Reads the settings at every call. Admins receive the result, so it says only whether there is a key. */
export function getPptConfig(): PptConfig {
  const hasApiKey = Boolean(process.env.POKEMON_PRICE_TRACKER_API_KEY)
  // Uses `||` and not `??`, so a variable that is set but empty also gives the default address.
  const baseUrl = process.env.POKEMON_PRICE_TRACKER_BASE_URL || 'https://www.pokemonpricetracker.com'
  return { configured: hasApiKey, hasApiKey, baseUrl }
}

/** Sends a GET request with the API key. Returns the response whatever its status. */
export const requestPpt = (url: string) =>
  requestProvider(url, {
    headers: { Accept: 'application/json' },
    secretHeaders: { Authorization: `Bearer ${process.env.POKEMON_PRICE_TRACKER_API_KEY}` },
  })

/**
 * Throws if there is no key, if the response has an error status, or if its body isn't JSON. An
 * error message quotes at most 300 characters of the body.
 */
export async function pptFetch(path: string, query?: Query): Promise<Json> {
  const { configured, baseUrl } = getPptConfig()
  // `requestPpt` doesn't check the key itself. Without this line, a missing one would be sent as
  // "Bearer undefined".
  if (!configured) throw new Error('PokemonPriceTracker not configured')
  const { ok, status, text } = await requestPpt(buildUrl({}, baseUrl, path, query))
  if (!ok) throw new Error(`PPT ${status}: ${text.slice(0, 300)}`)
  return JSON.parse(text)
}

type Page = { limit?: number; offset?: number }
type SetFilter = { language?: string; series?: string; search?: string }
type SetChoice = { setId?: string; set?: string; fetchAllInSet?: boolean }

export const fetchPptSets = ({ limit = 100, offset = 0, language, series, search }: Page & SetFilter = {}) =>
  pptFetch('/api/v2/sets', { limit, offset, language, series, search })

/** Returns the query for a set's cards. The provider returns a whole set only by its numeric id. */
export function querySetCards({
  setId,
  set,
  fetchAllInSet,
  limit = 10,
  offset = 0,
}: Page & SetChoice): Query {
  // The flag replaces paging and needs `setId`. For example, `{ setId: '23', fetchAllInSet: true,
  // limit: 50 }` sends the flag and no limit, while `{ set: 'Base', fetchAllInSet: true }` drops
  // the flag and asks for 10 cards from offset 0.
  return { setId, set, ...(fetchAllInSet && setId ? { fetchAllInSet } : { limit, offset }) }
}

export const fetchPptCardsBySet = (choice: Page & SetChoice) =>
  pptFetch('/api/v2/cards', querySetCards(choice))

/**
 * Encoding keeps an id within one path segment: "a/b" becomes "a%2Fb".
 */
const cardPath = (cardId: string) => `/api/v2/cards/${encodeURIComponent(cardId)}`

export const fetchPptCardDetails = (cardId: string) => pptFetch(cardPath(cardId))

export const fetchPptPopReports = (cardId: string) => pptFetch(`${cardPath(cardId)}/population`)

/**
 * `key` is the name of the query parameter that carries `cardId`, so the two must belong together.
 * By default the id is taken as a `tcgPlayerId`, with 3 days of history.
 */
export const fetchPptPriceHistory = (cardId: string, { days = 3, key = 'tcgPlayerId' } = {}) =>
  pptFetch('/api/v2/cards', { [key]: cardId, includeHistory: true, days, limit: 1 })

/**
 * Without a key, only the first three fields are set. `status` is also absent if the request
 * failed without a response.
 */
export type PptPingResult = {
  configured: boolean
  ok: boolean
  message: string
  status?: number
  endpoint?: string
  latencyMs?: number
}

/** Tests the connection. Never throws: an error is returned as `message`. */
export async function pingPpt(): Promise<PptPingResult> {
  const { configured, baseUrl } = getPptConfig()
  if (!configured) return { configured, ok: false, message: KEY_MISSING }
  const ping = { configured, endpoint: PING_ENDPOINT }
  const start = Date.now()
  try {
    const { ok, status, text, latencyMs } = await requestPpt(buildUrl({}, baseUrl, PING_ENDPOINT))
    const message = ok ? 'Connected' : (PING_MESSAGES[status] ?? `PPT ${status}: ${text.slice(0, 200)}`)
    return { ...ping, ok, status, message, latencyMs }
  } catch (error) {
    // A request that throws returns no latency, so the time is measured from `start`.
    return {
      ...ping,
      ok: false,
      message: failureMessage(error, 'Unknown error'),
      latencyMs: Date.now() - start,
    }
  }
}
