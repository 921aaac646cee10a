/*
 * Imports one set's cards and prices from the provider and records the run in a job row.
 * `syncCardsOfSet` first has `resolveSet` work out how to ask for the set, then opens the job, and
 * either stops there for a dry run or lets `importCards` fetch and save. The object from
 * `resolveSet` is shared by all later steps: `choice` is what gets requested, `resolved` goes into
 * every result, and `summary` goes into the job row.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { failureMessage } from '@/lib/base/message-of'
import { isRecord } from '@/lib/base/own-keys'
import { fetchPptCardsBySet, querySetCards } from '@/lib/ppt.server'
import { asRecord, asRecords, type JsonRecord, pickText } from '../lenient-readers'
import { cardKeyOf, readNumericId } from './cache-rows'
import { upsertPptCards, upsertPptPrices } from './cache-writes.server'
import { extractPptCardsArray, firstKeys } from './extract'
import { finishPptJob, isDryRun, type PptJobOutcome, startPptJob } from './ppt-jobs.server'
import type { SetCardsInput } from './ppt-schemas'

const OUT_OF_CREDITS =
  'PokemonPriceTracker credits insufficient. Try a smaller limit or wait for daily reset.'

type SetRequest = Awaited<ReturnType<typeof resolveSet>>

/**
 * The fields from `resolved` are present in every outcome. The others depend on whether the run
 * was dry, finished or failed.
 */
export type SetCardsResult = SetRequest['resolved'] & {
  ok: boolean
  dryRun?: boolean
  estimatedCredits?: number
  limit?: number
  imported?: number
  pricesImported?: number
  rawCount?: number
  cardsArrayLocation?: string
  warning?: string | null
  sampleCard?: JsonRecord | null
  error?: string
  creditLimit?: boolean
}

/** Imports a set's cards with one request. Once the job row exists, errors are returned instead of thrown. */
export async function syncCardsOfSet(input: SetCardsInput): Promise<SetCardsResult> {
  const dryRun = isDryRun(input.dryRun)
  const request = await resolveSet(input)
  // This has to come before the job row, which stores the resolved identifier as its target.
  const { resolved, summary } = request
  const { limit } = summary
  const id = await startPptJob({ jobType: 'cards_by_set', target: resolved.resolvedSetIdentifier, dryRun })
  // A dry run sends nothing to the provider, but still records the job and returns the URL it
  // would have requested.
  if (dryRun) {
    await finishPptJob(id, { credits_estimated: limit, raw_summary: { dryRun, ...summary } })
    return { ok: true, dryRun, ...resolved, estimatedCredits: limit }
  }
  try {
    const { job, result } = await importCards(request)
    await finishPptJob(id, job)
    return result
  } catch (thrown) {
    // Matches 429 only as a number of its own, so "HTTP 429" counts and "id 14290" doesn't. The
    // word "credit" counts in any case and position.
    const creditLimit = /\b429\b|credit/i.test(failureMessage(thrown))
    const error = creditLimit ? OUT_OF_CREDITS : failureMessage(thrown)
    await finishPptJob(id, { raw_summary: summary }, 'error', error)
    return { ok: false, error, creditLimit, limit, ...resolved }
  }
}

/**
 * Finds the numeric id or the name that identifies a set in the provider's API. Without either, uses `setId`.
 */
async function resolveSet({ setId, offset, fetchAllInSet, limit: askedLimit }: SetCardsInput) {
  const { data: set, error } = await supabaseAdmin
    .from('pokemon_ppt_sets')
    .select('card_count, raw_payload, set_code, name, tcg_player_numeric_id')
    .eq('provider_set_id', setId)
    .maybeSingle()
  // A failed read doesn't stop the sync. `set` is then null, and `setId` itself is used as the
  // set's name.
  if (error) console.error(`[price-tracker] the set ${setId} could not be read: ${error.message}`)
  const payload = asRecord(set?.raw_payload)
  const setCardCount = set?.card_count && set.card_count > 0 ? set.card_count : null
  // Asking for 100 cards of a set with 60 gives a limit of 60, and asking for 10 leaves 10. An
  // unknown or zero count doesn't lower the limit, nor does anything when the whole set is wanted.
  const limit = setCardCount && !fetchAllInSet ? Math.min(askedLimit, setCardCount) : askedLimit
  const fallbackSetName = pickText(set?.name, payload.setName, payload.name)
  const tcgPlayerNumericId = set?.tcg_player_numeric_id ?? readNumericId(payload.tcgPlayerNumericId)
  const resolvedQueryMode = tcgPlayerNumericId === null ? 'set' : 'setId'
  // The mode above and this identifier must agree: a numeric id goes with `setId`, a name with
  // `set`. `||` also passes over an empty name.
  const resolvedSetIdentifier = String(tcgPlayerNumericId ?? (fallbackSetName || setId))

  const choice = { [resolvedQueryMode]: resolvedSetIdentifier, limit, offset, fetchAllInSet }
  // This URL is only reported and stored, while the request itself is made from `choice`.
  // Undefined parameters are left out, and a name such as "Stellar Crown" becomes
  // `Stellar%20Crown`.
  const pairs = Object.entries(querySetCards(choice)).flatMap(([name, value]) =>
    value === undefined ? [] : `${name}=${encodeURIComponent(String(value))}`,
  )
  const requestUrl = `/api/v2/cards?${pairs.join('&')}`
  const resolved = { resolvedSetIdentifier, resolvedQueryMode, tcgPlayerNumericId, requestUrl }
  const summary = { ...resolved, inputSetId: setId, fallbackSetName, fetchAllInSet, limit, offset }
  return { choice, resolved, summary, setCardCount, setCode: set?.set_code }
}

async function importCards(request: SetRequest): Promise<PptJobOutcome<SetCardsResult>> {
  const { choice, resolved, summary, setCardCount, setCode } = request
  const answer = await fetchPptCardsBySet(choice)
  const { cards: found, location } = extractPptCardsArray(answer)
  const cards = asRecords(found)
  const imported = await upsertPptCards(cards, { providerSetId: summary.inputSetId, setCode })
  let pricesImported = 0
  // Prices are saved under the card's key, so cards without one are skipped here. They are written
  // one card after another, once the cards themselves are saved.
  for (const card of cards.filter(cardKeyOf)) {
    pricesImported += await upsertPptPrices(cardKeyOf(card), pricesOf(card))
  }

  const [first = null] = cards
  const pricesAvailable = pricesImported > 0
  // No cards at all makes the job and the result a failure, even though the request succeeded.
  // Cards without prices only cause a warning.
  const warning = first ? warnOfPrices(pricesAvailable) : warnOfNoCards(setCardCount)
  const findings = { rawCount: found.length, cardsArrayLocation: location, warning }
  return {
    job: {
      ...(!first && { status: 'error', error_message: warning }),
      cards_imported: imported,
      prices_imported: pricesImported,
      credits_estimated: summary.limit,
      raw_summary: {
        ...summary,
        ...findings,
        setCardCount,
        rawTopLevelKeys: Array.isArray(answer) ? ['<array>'] : firstKeys(answer, 30),
        sampleCardKeys: firstKeys(first, 40),
        sampleCard: first,
        pricesAvailable,
      },
    },
    result: {
      ok: first !== null,
      dryRun: false,
      imported,
      pricesImported,
      limit: summary.limit,
      ...resolved,
      ...findings,
      sampleCard: first && digestCard(first),
    },
  }
}

const warnOfPrices = (hasPrices: boolean) =>
  hasPrices ? null : 'Prices not included in cards endpoint response.'

const warnOfNoCards = (cardCount: number | null) =>
  cardCount
    ? `API returned 0 cards for set with card_count=${cardCount}. Check setId/endpoint.`
    : 'API returned 0 cards for set. Check setId/endpoint.'

/** Prices come as one record, as a list, or as a bare number on the card. */
function pricesOf(card: JsonRecord): JsonRecord[] {
  const prices = card.prices ?? card.pricing
  if (isRecord(prices)) return [prices]
  // An empty list falls through to the bare number, so `{ prices: [], price: 3 }` gives one market
  // price of 3 USD. A price of 0 is kept, as only a missing one gives no record.
  if (Array.isArray(prices) && prices.length > 0) return asRecords(prices)
  const market_price = card.market_price ?? card.price ?? null
  return market_price === null
    ? []
    : [{ price_type: 'market', market_price, currency: card.currency ?? 'USD' }]
}

/**
 * The caller gets this short form, while the job row keeps the whole first card.
 */
const digestCard = (card: JsonRecord): JsonRecord => ({
  id: card.id ?? card.card_id ?? null,
  providerCardId: card.tcgPlayerId ?? card.id ?? card.card_id ?? null,
  name: card.name ?? null,
  number: card.number ?? card.cardNumber ?? card.printedNumber ?? null,
  setId: card.setId ?? asRecord(card.set).id ?? null,
  priceFields: firstKeys(card.prices, 20),
})
