import type { Json } from '@/lib/backend/database-types'
import { failureMessage } from '@/lib/base/message-of'
import { asRecord, asRecords, type JsonRecord, pickText } from '../lenient-readers'
import { readJson, requestProvider } from '../request-provider.server'
import type { PageKind, Query, ScrydexGame } from './game'

/**
 * Returns the current settings. Admins see them, so they don't contain the credentials, only whether these
 * are set.
 */
export function getScrydexConfig() {
  const hasApiKey = Boolean(process.env.SCRYDEX_API_KEY)
  const hasTeamId = Boolean(process.env.SCRYDEX_TEAM_ID)
  const baseUrl = process.env.SCRYDEX_BASE_URL || 'https://api.scrydex.com'
  return { configured: hasApiKey && hasTeamId, hasApiKey, hasTeamId, baseUrl }
}

/** Without credentials every import is a dry run, whatever was requested. */
export const isDryRun = (asked: boolean) => asked || !getScrydexConfig().configured

export function buildUrl(
  game: Pick<ScrydexGame, 'rewritePath'>,
  baseUrl: string,
  path: string,
  query: Query = {},
) {
  // The slash also keeps a typed path such as "@other.example" from changing the host that gets the key.
  const rooted = path.startsWith('/') ? path : `/${path}`
  const url = new URL(baseUrl.replace(/\/$/, '') + (game.rewritePath?.(rooted) ?? rooted))
  for (const [name, value] of Object.entries(query)) {
    if (value !== undefined && value !== null && value !== '') url.searchParams.set(name, String(value))
  }
  return url.href
}

type ScrydexRawResponse = {
  url: string
  status: number
  ok: boolean
  text: string
  json: Json
  latencyMs: number
}

/** Sends a GET request and returns the response, whatever its status. */
export async function scrydexFetchRaw(
  game: ScrydexGame,
  path: string,
  query?: Query,
): Promise<ScrydexRawResponse> {
  const { configured, baseUrl } = getScrydexConfig()
  if (!configured) throw new Error('Scrydex not configured')
  const { url, status, ok, text, latencyMs } = await requestProvider(buildUrl(game, baseUrl, path, query), {
    headers: { Accept: 'application/json' },
    secretHeaders: { 'X-Api-Key': process.env.SCRYDEX_API_KEY!, 'X-Team-ID': process.env.SCRYDEX_TEAM_ID! },
  })
  return { url, status, ok, text, json: readJson({ text }) as Json, latencyMs }
}

export type ScrydexResponse = { body: JsonRecord; items: JsonRecord[]; requestUrl: string; status: number }

/**
 * Sends a GET request for an import. Throws on HTTP errors, and if the body is unreadable, since that would
 * look like an empty last page.
 */
export async function scrydexFetch(game: ScrydexGame, path: string, query?: Query): Promise<ScrydexResponse> {
  const { ok, status, text, json, url } = await scrydexFetchRaw(game, path, query)
  if (!ok) throw new Error(`Scrydex ${status}: ${text.slice(0, 300)}`)
  if (typeof json !== 'object' || json === null) {
    throw new Error(`Scrydex ${status}: the answer is empty, cut off or not JSON`)
  }
  const body = asRecord(json)
  return { body, items: asRecords(body.data), requestUrl: url, status }
}

export const fetchExpansionsPage = (game: ScrydexGame, page = 1, pageSize = 100) =>
  scrydexFetch(game, `${game.apiPrefix}/expansions`, { page, page_size: pageSize })

export type PageRequest = { expansionId: string; page: number; pageSize: number; includePrices?: boolean }

/** Fetches one page of an expansion's cards, with the same request as the game's import of that kind. */
export function fetchCardsPage(game: ScrydexGame, kind: PageKind, request: PageRequest) {
  const { expansionId, page, pageSize, includePrices = true } = request
  const query = { page, page_size: pageSize, include: includePrices ? 'prices' : null }
  return game.pageAskedBy[kind] === 'path'
    ? scrydexFetch(game, `${game.apiPrefix}/expansions/${encodeURIComponent(expansionId)}/cards`, query)
    : scrydexFetch(game, `${game.apiPrefix}/cards`, { q: `expansion.id:${expansionId}`, ...query })
}

/** Returns null if the response contains no card. */
export async function fetchCardWithPrices(game: ScrydexGame, scrydexId: string) {
  const path = `${game.apiPrefix}/cards/${encodeURIComponent(scrydexId)}`
  const { body } = await scrydexFetch(game, path, { include: 'prices' })
  const card = asRecord(body.data ?? body)
  const id = pickText(card.id)
  return id ? { id, card } : null
}

export type ScrydexPingResult = {
  configured: boolean
  ok: boolean
  message: string
  url?: string
  status?: number
  latencyMs?: number
}

/** Never throws: `message` says what went wrong. */
export async function pingScrydex(game: ScrydexGame, attempt = 0): Promise<ScrydexPingResult> {
  const { path, queries, notConfigured } = game.ping
  if (!getScrydexConfig().configured) return { configured: false, ok: false, message: notConfigured }
  try {
    const { ok, url, status, text, latencyMs } = await scrydexFetchRaw(game, path, queries[attempt])
    if (status === 400 && attempt + 1 < queries.length) return await pingScrydex(game, attempt + 1)
    const message = ok ? 'Connected' : `Scrydex ${status}: ${text.slice(0, 200)}`
    return { configured: true, ok, message, url, status, latencyMs }
  } catch (error) {
    return { configured: true, ok: false, message: failureMessage(error, 'Unknown error') }
  }
}
