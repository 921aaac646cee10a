/*
 * Syncs a single card from the provider in three kinds of jobs: details with prices, population
 * reports, and price history. Each passes its work to runCardJob, which hands it to runPptJob, or
 * replaces it with a fixed estimate on a dry run. The work fetches, stores and then returns two
 * parts: `job` with the columns to record for the run, and `result` with the findings for the
 * caller. Price history is the most involved, as it tries two ways to identify the card and
 * reports missing data as a warning rather than an error.
 */
import type { Json } from '@/lib/backend/database-types'
import { failureMessage } from '@/lib/base/message-of'
import { fetchPptCardDetails, fetchPptPopReports, fetchPptPriceHistory } from '@/lib/ppt.server'
import { asRecord, asRecords } from '../lenient-readers'
import { cardKeyOf } from './cache-rows'
import {
  upsertPptCards,
  upsertPptPopReports,
  upsertPptPriceHistory,
  upsertPptPrices,
} from './cache-writes.server'
import { extractPptCardsArray, extractPptHistoryRows, firstKeys, listedIn } from './extract'
import { isDryRun, type PptJobOutcome, runPptJob } from './ppt-jobs.server'
import type { CardInput } from './ppt-schemas'

const NO_HISTORY = 'Price history not included in API response or unavailable on current plan'

/**
 * All fields are optional because each kind of job fills in only its own. A dry run sets just the
 * estimated credits.
 */
type CardFindings = {
  estimatedCredits?: number
  pricesImported?: number
  popReportsImported?: number
  historyImported?: number
  cardFound?: boolean
  topLevelKeys?: string[]
  historyLocation?: string
  rawHistoryCount?: number
  earliestDate?: string | null
  latestDate?: string | null
  warning?: string | null
}

async function runCardJob(
  jobType: string,
  input: CardInput,
  work: () => Promise<PptJobOutcome<CardFindings>>,
) {
  // Decided once, so that the recorded job, the chosen work and the answer agree.
  const dryRun = isDryRun(input.dryRun)
  const findings = await runPptJob(
    { jobType, target: input.providerCardId, dryRun },
    dryRun ? estimate : work,
  )
  // Reached only if the job didn't throw, so failures surface as errors and never as `ok: false`.
  return { ok: true, dryRun, ...findings }
}

/**
 * Sends no request and stores no card data.
 */
const estimate = async (): Promise<PptJobOutcome<CardFindings>> => ({
  job: { credits_estimated: 1, raw_summary: { dryRun: true } },
  result: { estimatedCredits: 1 },
})

export const syncCardDetails = (input: CardInput) =>
  runCardJob('card_details', input, async () => {
    const answer = await fetchPptCardDetails(input.providerCardId)
    // The card may be wrapped in `data` or be the whole answer.
    const card = asRecord(asRecord(answer).data ?? answer)
    // Both checks matter. A `tcgPlayerId` alone is not accepted as a card, and an empty
    // `tcgPlayerId` next to a filled `id` gives the key "", under which upsertPptCards would drop
    // the card.
    if (!(card.id || card.card_id) || !cardKeyOf(card)) throw new Error('PPT returned no card payload')
    await upsertPptCards([card])
    // Prices are stored under the card's own key, so they match the row written above. An object
    // instead of a list counts as no prices here, but toCardRow has already read its market price
    // into `raw_price`.
    const pricesImported = await upsertPptPrices(cardKeyOf(card), asRecords(card.prices ?? card.pricing))
    return { job: { cards_imported: 1, prices_imported: pricesImported }, result: { pricesImported } }
  })

export const syncPopReports = (input: CardInput) =>
  runCardJob('pop_reports', input, async () => {
    const reports = listedIn(await fetchPptPopReports(input.providerCardId))
    // Reports are stored under the requested id, whatever ids they contain.
    const popReportsImported = await upsertPptPopReports(input.providerCardId, reports)
    return { job: { pop_reports_imported: popReportsImported }, result: { popReportsImported } }
  })

/**
 * Returns normally in three cases: history was stored, the card was found without usable history,
 * or no card was found. The last two carry a warning. It throws if the provider gave no answer for
 * a reason other than a 404, or if storing fails.
 */
export const syncPriceHistory = (input: CardInput & { days: number }) =>
  runCardJob('price_history', input, async () => {
    const { providerCardId, days } = input
    const { answer, requestUsedKey, lastError } = await askForHistory(providerCardId, days)
    const { cards, location } = extractPptCardsArray(answer ?? null)
    const topLevelKeys = firstKeys(answer, 30)
    const [card] = cards
    if (!card) {
      // The status is recognized by the text of the message, such as "HTTP 404", so that text must
      // keep the number.
      const isUnknown = lastError?.includes('404')
      // If both attempts end with a 500, this throws. If one of them returned an answer without
      // cards, `answer` is set and the job ends with a warning instead.
      if (lastError && answer === undefined && !isUnknown) throw new Error(lastError)
      const warning = isUnknown ? 'Price history endpoint not available for this card.' : `${NO_HISTORY}.`
      const findings = { cardFound: false, topLevelKeys, warning }
      return {
        job: { raw_summary: { requestUsedKey, days, ...findings, lastError } },
        result: { historyImported: 0, ...findings },
      }
    }

    // The count is split off because the job and the result name it differently. The other
    // findings go into both.
    const { inserted, ...stored } = await storeHistory(providerCardId, card)
    const findings = { cardFound: true, topLevelKeys, ...stored }
    const origin = { requestUsedKey, days, cardArrayLocation: location, cardKeys: firstKeys(card, 60) }
    return {
      job: { history_imported: inserted, raw_summary: { ...origin, ...findings, inserted } },
      result: { historyImported: inserted, ...findings },
    }
  })

/**
 * Tries the two query parameters that may identify the card, until one finds it. Returns the last response,
 * if there was one.
 */
async function askForHistory(cardId: string, days: number) {
  // These keep the state of the last successful request. If the first attempt returns no cards and
  // the second fails, the first answer and its key remain, because a failed await assigns nothing.
  let answer: Json | undefined
  let requestUsedKey = 'tcgPlayerId'
  let lastError: string | null = null
  for (const key of ['tcgPlayerId', 'cardId']) {
    try {
      answer = await fetchPptPriceHistory(cardId, { days, key })
      requestUsedKey = key
      // A found card ends the loop, which saves the second request.
      if (extractPptCardsArray(answer).cards.length > 0) break
    } catch (error) {
      // A later success doesn't clear this, so an error can be returned along with a found card.
      // The caller looks at it only if there is no card.
      lastError = failureMessage(error)
    }
  }
  return { answer, requestUsedKey, lastError }
}

/**
 * Stores the dated entries of a card's history and describes what was found. The raw count
 * includes entries that weren't stored: of 10 entries, with one undated and two sharing a key, 8
 * are written, while `rawHistoryCount` stays 10.
 */
async function storeHistory(cardId: string, card: Json) {
  const { rows, location } = extractPptHistoryRows(card)
  // The date can have four names and is copied to `date`, the one that toHistoryRow reads. Entries
  // without any are dropped.
  const dated = asRecords(rows)
    .map((row) => ({ ...row, date: row.date ?? row.day ?? row.timestamp ?? row.createdAt }))
    .filter((row) => row.date)
  const inserted = await upsertPptPriceHistory(cardId, dated)
  // The dates are sorted as text, which matches their order in time if they share a format like
  // "2024-01-31". With no dated entries, both ends of the range become null.
  const dates = dated.map((row) => String(row.date)).sort()
  return {
    inserted,
    historyLocation: location,
    rawHistoryCount: rows.length,
    earliestDate: dates[0] ?? null,
    latestDate: dates.at(-1) ?? null,
    warning: inserted > 0 ? null : `${NO_HISTORY} (free plan limits to 3 days).`,
  }
}
