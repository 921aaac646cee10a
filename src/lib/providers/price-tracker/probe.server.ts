import type { Json } from '@/lib/backend/database-types'
import { failureMessage } from '@/lib/base/message-of'
import { getPptConfig, KEY_MISSING, requestPpt } from '@/lib/ppt.server'
import { extractPptCardsArray, firstKeys } from './extract'

export type ProbeRecord = { ok: boolean; error?: string; requestUrl?: string } & Partial<
  ReturnType<typeof describeBody> & { status: number; latencyMs: number }
>

/** Sends a request as an admin typed it. Saves nothing, and returns the response whatever its status. */
export async function probeProvider(input: { path: string; queryString: string }): Promise<ProbeRecord> {
  const { configured, baseUrl } = getPptConfig()
  if (!configured) return { ok: false, error: KEY_MISSING }
  // The slash also keeps a typed path such as "@other.example" from changing the host that gets the key.
  const address = `${baseUrl.replace(/\/$/, '')}/${input.path.replace(/^\//, '')}`
  const query = input.queryString.replace(/^\?/, '')
  const requestUrl = query ? `${address}?${query}` : address
  try {
    const { ok, status, latencyMs, text } = await requestPpt(requestUrl)
    return { ok, requestUrl, status, latencyMs, ...describeBody(text) }
  } catch (error) {
    return { ok: false, error: failureMessage(error, 'Request failed'), requestUrl }
  }
}

function describeBody(text: string) {
  let answer: Json = null
  let parseError: string | null = null
  try {
    answer = JSON.parse(text)
  } catch (error) {
    parseError = failureMessage(error, 'parse error')
  }
  const { cards, location } = extractPptCardsArray(answer)
  return {
    topLevelKeys: Array.isArray(answer) ? ['<root array>'] : firstKeys(answer, 20),
    cardsArrayLocation: location,
    cardsDetected: cards.length,
    sampleKeys: firstKeys(cards[0], 40),
    sampleCard: cards[0] ?? null,
    parseError,
    rawTextPreview: parseError ? text.slice(0, 600) : null,
  }
}
