/*
 * Sends one free-form GET request to the provider and boils the answer down to a report. The path
 * gets its language segment first, then `describeBody` summarises the parsed JSON, and a refused
 * request also carries the start of its body text. `configured` tells missing credentials apart
 * from a request that failed.
 */
import type { Json } from '@/lib/backend/database-types'
import { failureMessage } from '@/lib/base/message-of'
import { isRecord } from '@/lib/base/own-keys'
import { POKEMON } from '@/lib/scrydex.server'
import { asRecord, type JsonRecord } from '../../lenient-readers'
import { getScrydexConfig, scrydexFetchRaw } from '../client.server'
import { CREDENTIALS_MISSING } from '../game'
import type { RawTestInput } from '../input-schemas'

export type ScrydexRawTestResult = {
  configured: boolean
  ok: boolean
  message?: string
  status?: number
  count?: number
} & JsonRecord

/** Sends a GET request that an admin typed, and describes the response. Never throws and saves nothing. */
export async function rawScrydexTest({ path, query, language }: RawTestInput): Promise<ScrydexRawTestResult> {
  if (!getScrydexConfig().configured) return { configured: false, ok: false, message: CREDENTIALS_MISSING }
  try {
    const { url, status, ok, latencyMs, json, text } = await scrydexFetchRaw(
      POKEMON,
      inLanguage(path.trim(), language),
      query,
    )
    const refusal = ok ? {} : { errorBody: text.slice(0, 800) }
    return { configured: true, url, status, ok, latencyMs, ...describeBody(json), ...refusal }
  } catch (error) {
    return { configured: true, ok: false, message: failureMessage(error, 'Unknown error') }
  }
}

/**
 * Inserts the language after the version segment: "/pokemon/v1/cards" with "ja" becomes
 * "/pokemon/v1/ja/cards". A path that already names en or ja keeps it, even if another language is
 * chosen, and a path with a different prefix stays as typed.
 */
const inLanguage = (path: string, language: RawTestInput['language']) =>
  language === 'default' ? path : path.replace(/^\/pokemon\/v1\/(?!en\/|ja\/|$)/, `$&${language}/`)

function describeBody(body: Json) {
  if (typeof body !== 'object' || body === null) return {}
  const lists: JsonRecord = Array.isArray(body) ? { '(root)': body } : asRecord(body)
  // The first key that holds an array wins, in this order. Without one, the location is null and
  // the count is 0.
  const arrayLocation =
    ['(root)', 'data', 'results', 'items'].find((key) => Array.isArray(lists[key])) ?? null
  const items = (arrayLocation ? lists[arrayLocation] : []) as Json[]
  const [first] = items
  return {
    topLevelKeys: Array.isArray(body) ? ['(root array)'] : Object.keys(body),
    arrayLocation,
    count: items.length,
    ...(isRecord(first) && { sampleItemKeys: Object.keys(first).slice(0, 30), sampleItem: first }),
  }
}
