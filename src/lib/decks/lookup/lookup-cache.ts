import { browserMap } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import { DAY } from '@/lib/base/time-units'
import { searchOnePieceCards } from '@/lib/one-piece-cards.functions'
import type { DozadLookupResult } from './lookup-result'

export const CARD_CACHE_KEY = 'holvane.testHand.opCardCache.v1'
const LIFETIME = 7 * DAY

/**
 * Responses of the card API, by code. Save nothing else here: the audits treat the entries as the API's own
 * data.
 */
export const lookupCache = browserMap<{ at: number; result: DozadLookupResult }>(
  CARD_CACHE_KEY,
  (entry) => isRecord(entry) && isRecord(entry.result) && Array.isArray(entry.result.matches),
)

/**
 * Looks up a code in the card API, at most once a week. "No such card" is cached, too, but failures aren't.
 */
export async function lookupByCodeCached(code: string): Promise<DozadLookupResult> {
  const cached = lookupCache.read().get(code)
  if (cached && Date.now() - cached.at < LIFETIME) return cached.result

  const result = await searchOnePieceCards({ data: { cardCode: code } })
  if (result.status === 'active' || result.status === 'no_matches') {
    lookupCache.tryWrite(lookupCache.read().set(code, { at: Date.now(), result }))
  }
  return result
}
