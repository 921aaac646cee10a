/*
 * Turns a card code into a list of normalized printings with a status. The code is extracted from
 * the input, its printings are fetched, the plain one is moved to the front, and the records are
 * converted. Callers can read the outcome from `success` and `status` without catching anything.
 */
import type { NormalizedCard } from '@/lib/dozad-cards'
import { CardApiError, fetchCardPrintings } from '@/lib/providers/card-api/card-api.server'
import {
  type CardApiRecord,
  pickImage,
  pickName,
  pickText,
} from '@/lib/providers/card-api/card-api-values.server'
import { pickNum } from '@/lib/providers/lenient-readers'
import { type DozadLookupResult, findRegularCode } from './lookup-result'

/** Looks up a code in the public card API. Never throws: errors are returned as a status. */
export async function lookUpCard(input: { cardCode?: string; query?: string }): Promise<DozadLookupResult> {
  // The base of each result. It's spread first, so the fields after it, such as `matches`, take
  // precedence.
  const empty = { matches: [], source: 'optcgapi' as const, fetchedAt: new Date().toISOString() }
  // `query` counts only if `cardCode` contains no regular code. "Zoro op01-001" gives OP01-001,
  // while P-001 gives null and ends in the branch below.
  const code = findRegularCode(input.cardCode) ?? findRegularCode(input.query)
  if (!code) {
    const message = 'Card-code lookup only. Add a code like OP05-117 or tag manually.'
    // This is a success without matches, so `probeSource` reports "not_found" rather than
    // "failed".
    return { ...empty, success: true, status: 'name_search_unsupported', message }
  }

  try {
    const matches = (await fetchCardPrintings(code)).sort(plainFirst).map(toNormalizedCard)
    return { ...empty, success: true, status: matches.length > 0 ? 'active' : 'no_matches', matches }
  } catch (error) {
    // The API responded with an error status. Other errors, such as a lost connection, get the
    // status "error" below.
    if (error instanceof CardApiError) {
      return {
        ...empty,
        success: false,
        status: 'unavailable',
        message: `DOZAD API responded ${error.status}`,
      }
    }
    console.error('[one-piece-cards] DOZAD fetch failed:', error)
    const message = error instanceof Error ? error.message : 'Network error'
    return { ...empty, success: false, status: 'error', message }
  }
}

/** Sorts the plain printing first: the card API often starts with an alternate art. */
const plainFirst = (a: CardApiRecord, b: CardApiRecord) => Number(isPlain(b)) - Number(isPlain(a))

/**
 * If only `b` is plain, `plainFirst` returns 1 and `b` moves ahead. If both or neither are, it
 * returns 0, and the stable sort keeps the API's order.
 */
const isPlain = (printing: CardApiRecord) => printing.card_image_id === printing.card_set_id

/**
 * Missing values don't drop a printing: without a name it's called "Unknown", and without a code
 * it gets an empty one.
 */
function toNormalizedCard(record: CardApiRecord): NormalizedCard {
  const image = pickImage(record)
  return {
    name: pickName(record) ?? 'Unknown',
    cardCode: pickText(record.card_set_id) ?? '',
    set: pickText(record.set_name, record.set_id),
    type: pickText(record.card_type),
    cost: pickNum(record.card_cost, record.life),
    color: pickText(record.card_color),
    counter: pickNum(record.counter_amount),
    power: pickNum(record.card_power),
    rarity: pickText(record.rarity),
    family: pickText(record.card_family, record.family, record.trait, record.sub_types),
    effect: pickText(record.card_text),
    image,
    imageUrl: image,
    source: 'optcgapi',
  }
}
