/*
 * Runs the Pokémon imports that need no cursor: one card, one card's price history, and the
 * expansion catalogue. Each hands `runJob` a callback that returns two parts, `job` with the
 * figures for the job record and `result` with the answer for the caller. `isDryRun` settles the
 * flag before the job starts, so that the job and the result agree on it. In a dry run, the card
 * and history callbacks return estimates before they fetch or store anything, while the expansion
 * callback stores samples.
 */
import { failureMessage } from '@/lib/base/message-of'
import { POKEMON } from '@/lib/scrydex.server'
import { asRecords, pickNum } from '../../lenient-readers'
import { importExpansionPages } from '../catalogue.server'
import { fetchCardWithPrices, isDryRun, scrydexFetch } from '../client.server'
import { runJob } from '../jobs.server'
import { upsertExpansions } from '../store.server'
import {
  flattenScrydexPriceHistory,
  upsertScrydexCards,
  upsertScrydexPriceHistory,
} from './pokemon-store.server'

type CardInput = { scrydexId: string; dryRun: boolean }

export function importPokemonCard({ scrydexId, ...input }: CardInput) {
  const dryRun = isDryRun(input.dryRun)
  return runJob(POKEMON, { jobType: 'card_with_prices', scrydexCardId: scrydexId, dryRun }, async () => {
    if (dryRun) {
      return {
        job: { cards_found: 1, credits_estimated: 2, raw_summary: { dryRun } },
        result: { ok: true, dryRun, scrydexId, estimatedCredits: 2 },
      }
    }
    const found = await fetchCardWithPrices(POKEMON, scrydexId)
    // Throwing here keeps an empty answer from being counted as an imported card.
    if (!found) throw new Error('Scrydex returned no card payload')
    const { pricesImported } = await upsertScrydexCards([found.card])
    // The id comes from the provider's answer, whereas the dry run can only echo the requested
    // one.
    return {
      job: { cards_found: 1, cards_imported: 1, prices_imported: pricesImported },
      result: { ok: true, dryRun, scrydexId: found.id, pricesImported },
    }
  })
}

/** Imports one card's prices of the last 30 days. */
export function importPriceHistory({ scrydexId, ...input }: CardInput) {
  const dryRun = isDryRun(input.dryRun)
  return runJob(POKEMON, { jobType: 'price_history', scrydexCardId: scrydexId, dryRun }, async () => {
    if (dryRun) {
      return {
        job: { credits_estimated: 1, raw_summary: { dryRun } },
        result: { ok: true, dryRun, estimatedCredits: 1 },
      }
    }
    // The id is encoded because a slash or question mark in it would otherwise change the path or
    // start a query string.
    const path = `${POKEMON.apiPrefix}/cards/${encodeURIComponent(scrydexId)}/price_history`
    const {
      body,
      items: days,
      requestUrl,
      status,
    } = await scrydexFetch(POKEMON, path, { page: 1, page_size: 30, days: 30 })
    // A day can hold several prices, so the number of rows differs from the number of days. Both
    // are reported: days without any rows mean that the answer had data but flattening found no
    // prices in it.
    const entries = flattenScrydexPriceHistory(days)
    // The response has cost a credit: if it can't be saved, the job records its shape, to help find out why.
    const { inserted, parserError } = await upsertScrydexPriceHistory({ cardId: scrydexId }, entries).then(
      (count) => ({ inserted: count, parserError: null }),
      (error) => ({ inserted: 0, parserError: failureMessage(error, 'Parser/insert failed') }),
    )
    // An empty answer takes precedence over a failed save, and null means that neither happened. A
    // failed save leaves `ok` true with 0 imported rows, so the warning is where the caller learns
    // of it.
    const warning =
      days.length === 0
        ? 'Scrydex returned no price history for this card/range.'
        : parserError && `Parser error: ${parserError}`
    // The first day and its first price serve as a sample of the response's shape. The fallbacks
    // below keep the summary valid when there are no days.
    const firstPrices = asRecords(days[0]?.prices)
    const counts = { dataCount: days.length, flattenedRows: entries.length }
    const raw_summary = {
      requestUrl,
      status,
      topLevelKeys: Object.keys(body),
      ...counts,
      totalCount: pickNum(body.total_count, body.total),
      firstDataItem: days[0] ?? null,
      firstDataItemKeys: Object.keys(days[0] ?? {}),
      firstPricesCount: firstPrices.length,
      firstPriceItemKeys: Object.keys(firstPrices[0] ?? {}),
      inserted,
      warning,
      parserError,
    }
    return {
      job: { history_imported: inserted, raw_summary },
      result: { ok: true, dryRun, historyImported: inserted, warning, ...counts },
    }
  })
}

/** Expansions that a dry run adds to the catalogue, so that the console can be tried without credentials. */
const SAMPLE_EXPANSIONS = (
  [
    ['sv8', 'Surging Sparks', 'Scarlet & Violet', '2024-11-08', 252],
    ['sv7', 'Stellar Crown', 'Scarlet & Violet', '2024-09-13', 175],
    ['sv6', 'Twilight Masquerade', 'Scarlet & Violet', '2024-05-24', 226],
    ['sv5', 'Temporal Forces', 'Scarlet & Violet', '2024-03-22', 218],
    ['sv4pt5', 'Paldean Fates', 'Scarlet & Violet', '2024-01-26', 245],
    ['swsh4', 'Vivid Voltage', 'Sword & Shield', '2020-11-13', 203],
  ] as const
).map(([id, name, series, release_date, card_count]) => ({
  id,
  name,
  series,
  release_date,
  card_count,
  language_code: 'en',
}))

export function importPokemonExpansions(input: { dryRun: boolean }) {
  const dryRun = isDryRun(input.dryRun)
  return runJob(POKEMON, { jobType: 'expansions_catalog', dryRun }, async () => {
    const imported = dryRun
      ? await upsertExpansions(POKEMON, SAMPLE_EXPANSIONS, { keepsStored: true })
      : (await importExpansionPages(POKEMON)).imported
    // The card columns of the job count expansions here. A dry run reports its number as `seeded`
    // and leaves out `cards_imported`, so samples don't pass for imported data.
    const outcome = dryRun ? { raw_summary: { dryRun, seeded: imported } } : { cards_imported: imported }
    return { job: { cards_found: imported, ...outcome }, result: { ok: true, dryRun, imported } }
  })
}
