import { browserMap } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import { DAY } from '@/lib/base/time-units'
import { searchOnePieceCards } from '@/lib/one-piece-cards.functions'
import type { DozadLookupResult } from './lookup-result'

export const CARD_CACHE_KEY = 'holvane.testHand.opCardCache.v1'
const LIFETIME = 7 * DAY

/** Answers of the card API and nothing else, by code: the audits take them for what the API said. */
export const lookupCache = browserMap<{ at: number; result: DozadLookupResult }>(
  CARD_CACHE_KEY,
  (entry) => isRecord(entry) && isRecord(entry.result) && Array.isArray(entry.result.matches),
)

/** Asks the card API once a week for each code. "No such card" is remembered too, a failure never. */
export async function lookupByCodeCached(code: string): Promise<DozadLookupResult> {
  const cached = lookupCache.read().get(code)
  if (cached && Date.now() - cached.at < LIFETIME) return cached.result

  const result = await searchOnePieceCards({ data: { cardCode: code } })
  if (result.status === 'active' || result.status === 'no_matches') {
    lookupCache.tryWrite(lookupCache.read().set(code, { at: Date.now(), result }))
  }
  return result
}
