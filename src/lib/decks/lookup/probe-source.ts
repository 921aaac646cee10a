import { failureMessage } from '@/lib/base/message-of'
import { isRecord } from '@/lib/base/own-keys'
import { type DozadCardRow, dozadCardToNormalized, loadCard, type NormalizedCard } from '@/lib/dozad-cards'
import { getCardApiBase, searchOnePieceCards } from '@/lib/one-piece-cards.functions'
import { type CardOverride, getCardOverride, overrideToNormalizedCard } from './card-overrides'
import type { DozadLookupResult } from './lookup-result'

/** The raw record that each source of the card lookup returns. */
type RawResponses = { override: CardOverride; backend: DozadCardRow; external: DozadLookupResult }

export type CardSource = keyof RawResponses

export type SourceAnswer<Raw> =
  | { outcome: 'found'; card: NormalizedCard; raw: Raw; message?: undefined }
  | { outcome: 'not_found'; card: null; raw: Raw | null; message?: undefined }
  | { outcome: 'failed'; card: null; raw: Raw | null; message: string }

const NOT_FOUND = { outcome: 'not_found', card: null, raw: null } as const

const PROBES: { [Source in CardSource]: (code: string) => Promise<SourceAnswer<RawResponses[Source]>> } = {
  async override(code) {
    const raw = getCardOverride(code)
    return raw ? { outcome: 'found', card: overrideToNormalizedCard(raw), raw } : NOT_FOUND
  },
  async backend(code) {
    const raw = await loadCard(code)
    return raw ? { outcome: 'found', card: dozadCardToNormalized(raw), raw } : NOT_FOUND
  },
  async external(code) {
    const raw = await searchOnePieceCards({ data: { cardCode: code } })
    const [card] = raw.matches
    if (card) return { outcome: 'found', card, raw }
    if (raw.success) return { ...NOT_FOUND, raw }
    return { outcome: 'failed', card: null, raw, message: raw.message ?? raw.status }
  },
}

/**
 * Looks up a code in a single source. Never rejects, and adds nothing to the missing-card report. Backend
 * rows may come from the page's cache; the public API is called every time.
 */
export async function probeSource<Source extends CardSource>(
  source: Source,
  code: string,
): Promise<SourceAnswer<RawResponses[Source]>> {
  try {
    return await PROBES[source](code)
  } catch (error) {
    return { outcome: 'failed', card: null, raw: null, message: failureMessage(error, String(error)) }
  }
}

export type ExternalProbeResult = {
  raw: unknown
  status: 'active' | 'no_match' | 'empty' | `http_${number}` | 'fetch_error'
  /** Name, type and set of the first printing. */
  name: string | null
  type: string | null
  setName: string | null
  variantCount: number
  endpoint: string
}

const RAW_PROBE_TIMEOUT = 4000

/** The card API's base URL as set on the server, fetched once per page load. */
let cardApiBase: string | undefined

/** Calls the public card API from this browser, without our server or any cache. Returns the raw response. */
export async function probeExternalRaw(code: string): Promise<ExternalProbeResult> {
  const path = `/api/sets/card/${encodeURIComponent(code)}/`
  const without = (status: ExternalProbeResult['status'], raw: unknown): ExternalProbeResult => {
    const endpoint = (cardApiBase ?? '') + path
    return { raw, status, name: null, type: null, setName: null, variantCount: 0, endpoint }
  }
  try {
    cardApiBase ??= await getCardApiBase()
    const response = await fetch(cardApiBase + path, {
      headers: { Accept: 'application/json' },
      signal: AbortSignal.timeout(RAW_PROBE_TIMEOUT),
    })
    if (response.status === 404) return without('no_match', null)
    if (!response.ok) return without(`http_${response.status}`, { http_status: response.status })
    const raw: unknown = await response.json()
    if (!Array.isArray(raw) || raw.length === 0) return without('empty', raw)
    const first = isRecord(raw[0]) ? raw[0] : {}
    return {
      ...without('active', raw),
      name: textOrNull(first.card_name),
      type: textOrNull(first.card_type),
      setName: textOrNull(first.set_name) ?? textOrNull(first.set_id),
      variantCount: raw.length,
    }
  } catch (error) {
    return without('fetch_error', { error: failureMessage(error, String(error)) })
  }
}

const textOrNull = (value: unknown) => (typeof value === 'string' ? value : null)
