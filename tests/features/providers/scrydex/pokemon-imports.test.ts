/*
 * Drives the Scrydex imports for Pokemon from end to end: a mock provider answers the requests and
 * a test database receives the rows. Most tests fill the catalogue first, then import cards or
 * prices, and compare what each call returns with what can be counted in the tables. Calls within
 * a test depend on their order, since imports resume from the progress that earlier ones stored
 * and queued provider answers are used up one request at a time. The batch tests build on the same
 * page imports and add the choice of expansions, the price flag and the lock.
 */
import { describe, expect, test, vi } from 'vitest'
import { pingScrydex } from '@/lib/providers/scrydex/client.server'
import {
  type BatchRunInput,
  batchRunInput,
  type PokemonPageInput,
  pokemonPageInput,
} from '@/lib/providers/scrydex/input-schemas'
import { readUnmatchedCards } from '@/lib/providers/scrydex/pokemon/admin-lists.server'
import { estimateBatch } from '@/lib/providers/scrydex/pokemon/batch-estimate.server'
import {
  clearStaleLock,
  readBatchStatus,
  takeBatchLock,
} from '@/lib/providers/scrydex/pokemon/batch-lock.server'
import { runBatch } from '@/lib/providers/scrydex/pokemon/batch-run.server'
import { importPokemonCardPage } from '@/lib/providers/scrydex/pokemon/card-page.server'
import { filterCoverage } from '@/lib/providers/scrydex/pokemon/coverage.server'
import { clearPriceFlag } from '@/lib/providers/scrydex/pokemon/price-flag.server'
import { importPokemonPricePage } from '@/lib/providers/scrydex/pokemon/price-page.server'
import { rawScrydexTest } from '@/lib/providers/scrydex/pokemon/raw-test.server'
import {
  importPokemonCard,
  importPokemonExpansions,
  importPriceHistory,
} from '@/lib/providers/scrydex/pokemon/single-imports.server'
import { POKEMON } from '@/lib/scrydex.server'
import { startScrydex } from './scrydex-backend'

const { provider, sql, count, answerWith } = await startScrydex()

/**
 * The schema turns these few fields into full importer input, so a test names just the fields it
 * cares about.
 */
const pageOf = (expansionId: string, more?: Partial<PokemonPageInput>) =>
  pokemonPageInput.parse({ expansionId, ...more })
const batchOf = (kind: BatchRunInput['kind'], more?: Partial<BatchRunInput>) =>
  batchRunInput.parse({ kind, ...more })
const importCatalogue = () => importPokemonExpansions({ dryRun: false })
/**
 * Importing cards stores their prices too, ten for each of the 30 cards. Emptying the price table
 * afterwards leaves a set with cards but no prices, which is where the price tests begin.
 */
async function importUnpricedCards() {
  await importCatalogue()
  expect(await importPokemonCardPage(pageOf('si2'))).toMatchObject({ imported: 30, pricesImported: 300 })
  await sql('truncate pokemon_scrydex_prices')
}
/**
 * Gives undefined when the search finds nothing, so a test comparing with a status also proves
 * that the set was found.
 */
const cavernsStatus = async () =>
  (await filterCoverage({ search: 'CAVERNS', includePocket: false })).rows[0]?.status

describe('the client', () => {
  test.each([
    [400, 3],
    [401, 1],
  ])('a ping that gets the status %i sends %i request(s)', async (status, requests) => {
    // An empty `when` fits whatever is requested. Five failures are more than the client asks for,
    // so the number of requests shows where it gives up by itself: a 400 is tried three times, a
    // 401 once.
    await provider.addFault({ when: [], times: 5, answer: { status, body: 'No' } })
    expect(await pingScrydex(POKEMON)).toMatchObject({ ok: false, message: `Scrydex ${status}: No` })
    expect(await provider.listRequests()).toHaveLength(requests)
  })

  test.each([
    [' /pokemon/v1/expansions ', 'ja', '/pokemon/v1/ja/expansions?page=0'],
    ['/pokemon/v1/ja/cards', 'en', '/pokemon/v1/ja/cards?page=0'],
    ['v1/pokemon/cards', 'default', '/pokemon/v1/cards?page=0'],
    ['@elsewhere.test/cards', 'default', '/@elsewhere.test/cards?page=0'],
  ] as const)('the raw test sends "%s" in %s as %s', async (path, language, sent) => {
    // The empty `select` must vanish from the query string while the text "0" stays.
    await rawScrydexTest({ path, language, query: { page: '0', select: '' } })
    expect(await provider.listRequests()).toEqual([sent])
  })
})

describe('single imports', () => {
  test('a limited card import stays on its page, and starts over after the last', async () => {
    // No page is given, so the importer picks it from its stored progress. With 20 cards to a
    // page, the 30 cards of si2 make pages of 20 and 10.
    const importCards = (limit?: number) => importPokemonCardPage(pageOf('si2', { pageSize: 20, limit }))
    expect(await importCards(15)).toMatchObject({ imported: 15, page: 1, nextPage: 1 })
    // A card of a different expansion aborts the import. The next call still finds 15 cards stored
    // and takes the other 5 of page 1, so the aborted call has moved nothing.
    await answerWith([{ id: 'other-1', expansion_id: 'other' }])
    expect(await importCards()).toMatchObject({ ok: false, aborted: true })
    expect(await importCards()).toMatchObject({ imported: 5, skippedExisting: 15, nextPage: 2 })
    expect(await importCards()).toMatchObject({ imported: 10, done: true })
    // Once the set is done, the resume point is gone: the import begins at page 1 again and finds
    // nothing new to store.
    expect(await importCards()).toMatchObject({ imported: 0, page: 1, resumeSource: 'fresh' })
  })

  test('a limited price import prices every card before the set is ready', async () => {
    await importUnpricedCards()
    expect(await cavernsStatus()).toBe('prices_missing')
    const importPrices = () => importPokemonPricePage(pageOf('si2', { limit: 20 }))
    // All 30 cards fit on one page here, so a limit of 20 leaves 10 behind and the next page has
    // to remain 1.
    expect(await importPrices()).toMatchObject({ cardsWithPrices: 20, nextPage: 1, done: false })
    expect(await cavernsStatus()).toBe('prices_partial')
    expect(await importPrices()).toMatchObject({ cardsWithPrices: 10, done: true })
    expect([await cavernsStatus(), await count('pokemon_scrydex_prices')]).toEqual(['ready', 300])
    expect(await importPrices()).toMatchObject({ status: 'complete' })
    // Three calls leave two jobs, because the call on a complete set does not start another.
    expect(await count(`pokemon_scrydex_sync_jobs where job_type = 'expansion_prices'`)).toBe(2)
  })

  test('a set without prices yet is not ready, and its next price import starts over', async () => {
    await importUnpricedCards()
    const importPrices = () => importPokemonPricePage(pageOf('si2', { pageSize: 20 }))
    // Two answers of 20 and 10 cards match the page size below, so each price request gets its own
    // cards, all without variants.
    const unpriced = Array.from({ length: 30 }, (_, place) => ({ id: `si2-${place + 1}`, variants: [] }))
    await answerWith(unpriced.slice(0, 20))
    await answerWith(unpriced.slice(20))
    expect(await importPrices()).toMatchObject({ page: 1, nextPage: 2 })
    // The last page was reached but nothing was priced, so the import is not done and goes back to
    // page 1. Staying on page 2 would skip the first 20 cards once prices exist.
    expect(await importPrices()).toMatchObject({ page: 2, nextPage: 1, done: false })
    expect(await cavernsStatus()).toBe('prices_missing')
    // The queued answers are used up and the mock sends its own prices again, 20 cards with 10
    // each.
    expect(await importPrices()).toMatchObject({ page: 1, nextPage: 2, pricesImported: 200 })
    expect(await importPrices()).toMatchObject({ page: 2, done: true })
  })

  test('a card is linked to our catalogue, and its prices with it', async () => {
    // Number 1 of si2 is the one card in our catalogue, so si2-1 can be linked and si2-2 cannot.
    await sql(
      `insert into pokemon_cards (card_id, name, set_id, number, source, language) values ('ours', 'Any', 'si2', '1', 'test', 'en')`,
    )
    for (const scrydexId of ['si2-1', 'si2-2'])
      expect(await importPokemonCard({ scrydexId, dryRun: false })).toMatchObject({ pricesImported: 10 })
    // Importing the prices again must keep the link: "ours" still has the 10 rows of si2-1 and
    // none of si2-2.
    await importPokemonPricePage(pageOf('si2'))
    expect(await readUnmatchedCards()).toMatchObject([{ scrydex_id: 'si2-2', match_confidence: 'low' }])
    expect(await count(`pokemon_scrydex_prices where holvane_card_id = 'ours'`)).toBe(10)
    expect(await importPriceHistory({ scrydexId: 'si2-1', dryRun: false })).toMatchObject({
      historyImported: 30,
    })
  })

  test('a Japanese card is stored with its English rarity', async () => {
    // A single card comes as an object instead of a list. The translated rarity has to win over
    // the one at the top level.
    await answerWith({ id: 'sv10_ja-1', rarity: '通常', translation: { en: { rarity: 'Common' } } })
    await importPokemonCard({ scrydexId: 'sv10_ja-1', dryRun: false })
    expect(await count(`pokemon_scrydex_cards where rarity = 'Common'`)).toBe(1)
  })

  test('samples replace no stored expansion, and a catalogue import keeps its lane', async () => {
    await sql(
      `insert into pokemon_scrydex_expansions (expansion_id, name, sync_lane) values ('sv8', 'Real', 'off'), ('si1', 'Old', 'priority')`,
    )
    expect(await importPokemonExpansions({ dryRun: true })).toMatchObject({ imported: 5 })
    await importCatalogue()
    // Both rows must match: sv8 still has its stored name, and si1 has a new name but its old
    // lane.
    expect(
      await count(
        `pokemon_scrydex_expansions where name = 'Real' or (sync_lane = 'priority' and name <> 'Old')`,
      ),
    ).toBe(2)
  })
})

describe('batches', () => {
  test('take the named expansions in order and go on past one that fails', async () => {
    await importCatalogue()
    const estimate = await estimateBatch(batchOf('cards', { language: 'English', order: 'oldest' }))
    expect(estimate).toMatchObject({
      expansions: [{ expansion_id: 'si1' }, { expansion_id: 'si2' }],
      estimatedCredits: 160,
    })

    // This fault fits requests that mention si2, so si1 is still answered normally.
    await provider.addFault({ when: ['si2'], answer: { status: 500, body: 'Down' } })
    const run = await runBatch(
      batchOf('cards', { expansionIds: ['si2', 'gone', 'si1'], cardLimitPerExpansion: 10 }),
    )
    // "gone" is not in the catalogue and drops out of the targets, while the given order stays.
    // One failed expansion does not make the run fail; the 10 imported cards are those of si1.
    expect(run).toMatchObject({ ok: true, targets: ['si2', 'si1'], failed: ['si2'], totalImported: 10 })
    expect(await readBatchStatus()).toMatchObject({
      active: null,
      recent: [{ completed: ['si1'], cardsImported: 10 }],
    })
    // The batch has imported only a part of this page, so the next import starts with this page again.
    expect(await importPokemonCardPage(pageOf('si1'))).toMatchObject({ page: 1, imported: 40 })
  })

  test('of prices distinguish a provider that is down from one without prices', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    await importUnpricedCards()
    const priceTwo = async () =>
      (await runBatch(batchOf('prices', { cardLimitPerExpansion: 2 }))).results[0]?.message

    // A refused request tells nothing about prices, so the set must not be flagged and remains a
    // target.
    await provider.addFault({ when: [], times: 2, answer: { status: 429, body: 'Slow down' } })
    expect(await priceTwo()).toBe('Batch failed on expansion si2: Scrydex 429: Slow down')
    expect(await cavernsStatus()).toBe('prices_missing')

    // One answer for each of the two cards within the limit, both without prices. That is a real
    // reply, so the set is flagged for a while.
    for (const id of ['si2-1', 'si2-2']) await answerWith({ id })
    expect(await priceTwo()).toContain('Marked as price unavailable until')
    // Array items are awaited in order. The second run passes over the flagged set, so there is no
    // first result and no message.
    expect([await cavernsStatus(), await priceTwo()]).toEqual(['price_unavailable', undefined])

    await clearPriceFlag('si2')
    // With the flag cleared the set is a target again, and two cards with 10 prices each give 20
    // rows.
    expect(await priceTwo()).toBe(
      '[raw mode] processed 2/2 cards · newly covered 2 (raw 0→2, graded 0→2) · price rows +20 inserted / 0 updated',
    )
  })

  test('run one at a time, until the lock is stale', async () => {
    await importCatalogue()
    // Cards and prices share one lock. `allSettled` keeps the rejection for inspection, whichever
    // of the two loses.
    const takes = await Promise.allSettled([takeBatchLock('cards', false), takeBatchLock('prices', false)])
    expect(takes.filter((take) => take.status === 'rejected')).toMatchObject([
      { reason: { message: 'Batch is still running. Try again in a minute.' } },
    ])
    await expect(runBatch(batchOf('cards'))).rejects.toThrow('still running')
    expect(await clearStaleLock()).toMatchObject({ cleared: 0 })

    // Moves the start of the running job back, since the age of the lock is measured from there.
    await sql(`update pokemon_scrydex_sync_jobs set started_at = now() - interval '6 minutes'`)
    expect(await readBatchStatus()).toMatchObject({ active: { stale: true } })
    expect(await runBatch(batchOf('cards', { dryRun: true }))).toMatchObject({
      ok: true,
      processed: 3,
      totalImported: 0,
    })
    // The run that took over closes the old job under this message, and does so once.
    expect(
      await count(`pokemon_scrydex_sync_jobs where error_message = 'stale lock cleared (TTL exceeded)'`),
    ).toBe(1)
  })
})
