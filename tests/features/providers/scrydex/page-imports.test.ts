/*
 * Imports cards and prices of Lorcana, English One Piece and Riftbound from a simulated provider
 * and checks what is stored, reported and asked for next. Lorcana and One Piece share syncCardPage
 * and syncPricePage, which take one page per call and continue from a stored cursor, while the
 * Riftbound imports read a whole set in one call. Coverage and audits then read the stored rows
 * back and, for audits, compare them with the provider's cards. Many expectations depend on the
 * calls before them, because each import moves a cursor that the next one uses.
 */
import { describe, expect, test, vi } from 'vitest'
import { LORCANA } from '@/lib/lorcana-scrydex.server'
import { OP_EN } from '@/lib/op-en-scrydex.server'
import type { JsonRecord } from '@/lib/providers/lenient-readers'
import { syncExpansions } from '@/lib/providers/scrydex/catalogue.server'
import { type PageInput, pageInput } from '@/lib/providers/scrydex/input-schemas'
import {
  findStoredLorcanaCards,
  readLorcanaCoverage,
  sampleLorcanaEndpoint,
} from '@/lib/providers/scrydex/lorcana/lorcana-admin.server'
import { auditLorcanaVariants } from '@/lib/providers/scrydex/lorcana/lorcana-audit.server'
import { auditOpEnVariants } from '@/lib/providers/scrydex/op-en/op-en-audit.server'
import { readOpEnCoverage } from '@/lib/providers/scrydex/op-en/op-en-coverage.server'
import { syncCardPage, syncPricePage } from '@/lib/providers/scrydex/page-import.server'
import {
  estimateFullSync,
  findUnpricedCards,
} from '@/lib/providers/scrydex/riftbound/riftbound-coverage.server'
import {
  importRiftboundCard,
  importRiftboundCards,
  importRiftboundPrices,
} from '@/lib/providers/scrydex/riftbound/riftbound-import.server'
import { readStatus } from '@/lib/providers/scrydex/status.server'
import { upsertPricesOfCards } from '@/lib/providers/scrydex/store.server'
import { RIFTBOUND } from '@/lib/riftbound-scrydex.server'
import { startScrydex } from './scrydex-backend'

const { provider, sql, count, answerWith } = await startScrydex()
const pageOf = (expansionId: string, more?: Partial<PageInput>) =>
  pageInput(250).parse({ expansionId, ...more })
/**
 * A card that belongs to none of the requested sets. How an import reacts depends on the game and
 * on whether the page also holds cards of the right set.
 */
const foreignCards = [{ id: 'other-1', expansion: { id: 'other' } }]

describe('Lorcana', () => {
  // Each call imports one page of SIL, which has 120 cards, so at the default size of 50 three
  // calls finish it.
  const importCards = (more?: Partial<PageInput>) => syncCardPage(LORCANA, pageOf('SIL', more))
  const coverage = async () => (await readLorcanaCoverage()).find((row) => row.expansion_id === 'SIL')

  test('goes page by page until the set is ready, with a cursor of its own for prices', async () => {
    expect(await syncExpansions(LORCANA, { dryRun: false })).toMatchObject({ imported: 2, pages: 1 })
    expect(await coverage()).toMatchObject({ status: 'not_started', release_date: '2022-03-01' })
    expect(await importCards()).toMatchObject({ page: 1, nextPage: 2, inserted: 50, resumeSource: 'fresh' })
    expect(await coverage()).toMatchObject({ status: 'cards_partial' })
    expect(await importCards()).toMatchObject({ page: 2, resumeSource: 'resumed' })
    expect(await importCards()).toMatchObject({ page: 3, done: true, nextPage: null })
    // Importing cards stores their prices as well, so the set is ready before any price import.
    // Each card has eight raw and two graded prices: 960 and 240 for 120 cards.
    expect(await coverage()).toMatchObject({
      status: 'ready',
      cards_with_prices: 120,
      raw_price_rows: 960,
      graded_price_rows: 240,
    })
    expect(await importCards()).toMatchObject({ page: 4, done: true })
    // A restart wins over the page given with it: page 7 is ignored, and the 50 cards of page 1
    // are found in storage already.
    expect(await importCards({ restart: true, page: 7 })).toMatchObject({
      page: 1,
      inserted: 0,
      skippedExisting: 50,
    })
    // The card cursor is past page 1 by now, but prices still begin there: 50 cards with eight raw
    // and two graded prices each.
    expect(await syncPricePage(LORCANA, pageOf('SIL'))).toMatchObject({
      page: 1,
      rawInserted: 400,
      gradedInserted: 100,
    })
    expect(await readStatus(LORCANA)).toMatchObject({
      cachedCardCount: 120,
      cachedPriceCount: 1200,
      ping: { ok: true },
    })
  })

  test.each([
    [{ answer: { status: 429, body: 'Slow down' } }, 'Scrydex 429: Slow down'],
    [{ answer: { body: '' } }, 'empty, cut off or not JSON'],
    [{ answer: { body: '<html>' } }, 'empty, cut off or not JSON'],
    [{ line: 'cut' as const }, 'empty, cut off or not JSON'],
  ])('a page response with %j fails, is logged and is requested again', async (fault, message) => {
    await syncExpansions(LORCANA, { dryRun: false })
    await importCards()
    await provider.addFault({ when: ['page=2'], ...fault })
    // The message reaches the caller, the set's last_error and a job row that names the page, so a
    // failure can be traced later.
    await expect(importCards()).rejects.toThrow(message)
    expect(await count(`lorcana_scrydex_expansions where last_error like '%${message}%'`)).toBe(1)
    expect(
      await count(`lorcana_scrydex_sync_jobs where status = 'error' and raw_summary ->> 'page' = '2'`),
    ).toBe(1)
    // Page 2 comes again with all its 50 cards new, so the failed attempt has neither moved the
    // cursor nor stored a part.
    expect(await importCards()).toMatchObject({ page: 2, inserted: 50 })
  })

  test('dry runs, however many, ask nothing and move neither cursor nor done flag', async () => {
    await syncExpansions(LORCANA, { dryRun: false })
    // Page 3 is the last, so this sets the done flag and leaves the cursor at page 4, the state
    // that the dry runs must keep.
    await importCards({ page: 3 })
    provider.reset()
    // Without a team id the import turns into a dry run by itself; the call does not ask for one.
    vi.stubEnv('SCRYDEX_TEAM_ID', '')
    for (let press = 0; press < 12; press++)
      expect(await importCards()).toMatchObject({ dryRun: true, page: 4 })
    expect(await provider.listRequests()).toEqual([])
    expect(await coverage()).toMatchObject({ cards_pages_done: true })
  })

  test('no card is skipped when the admin changes the page size, or the provider cuts it', async () => {
    // A page number has meaning only together with its size. After 25 cards, page 2 at size 100
    // would begin at card 101 and skip 26 to 100, so the position must be converted to the new
    // size. Done right, three calls are enough for 120 cards.
    for (const pageSize of [25, 100, 50]) await importCards({ pageSize })
    expect(await count('lorcana_scrydex_cards')).toBe(120)

    // SI02 has 30 cards. A page cut to 20 must not pass for the last one, and the second call has
    // to bring the other 10.
    await provider.addFault({ when: [], pageSize: 20, times: 2 })
    expect(await syncCardPage(OP_EN, pageOf('SI02'))).toMatchObject({ imported: 20, done: false })
    expect(await syncCardPage(OP_EN, pageOf('SI02'))).toMatchObject({ inserted: 10, done: true })
  })

  test('an import goes back for the cards between a cut page and the next whole one', async () => {
    await provider.addFault({ when: [], pageSize: 20 })
    await importCards()
    // The cut page gave cards 1 to 20 and the whole page 2 gives 51 to 100. Cards 21 to 50 are
    // still open, so the next page is 1 and not 3.
    expect(await importCards()).toMatchObject({ page: 2, nextPage: 1 })
    for (let page = 1; page <= 3; page++) await importCards()
    expect(await count('lorcana_scrydex_cards')).toBe(120)
  })

  test('of two entries with one key the fuller price and the later card are kept', async () => {
    // Both entries have the same key but different amounts. One is kept as it is and they are not
    // merged: the row has the market price of 5 and no low price.
    const prices = [
      { type: 'raw', market: 5 },
      { type: 'raw', low: 1 },
    ]
    const card = { id: 'twice', expansion_id: 'SIL', variants: [{ name: 'normal', prices }] }
    await answerWith([{ ...card, name: 'First' }, { ...card, name: '100%, (last)' }, ...foreignCards])
    // Three cards are returned but one is imported: the two with the id "twice" become one, and
    // the card of another set is left out without failing the page.
    expect(await importCards()).toMatchObject({ imported: 1, pricesImported: 1, returnedCount: 3 })
    expect(await count('lorcana_scrydex_prices where market_usd = 5 and low_usd is null')).toBe(1)
    // The search text is trimmed, and its percent sign, comma and bracket are taken literally. As
    // a wildcard, the underscore in 1_0 would match 100 and find this card.
    expect(await findStoredLorcanaCards(' %, (l', 20)).toMatchObject([{ name: '100%, (last)' }])
    expect(await findStoredLorcanaCards('1_0', 20)).toEqual([])
  })

  test('an entry without an amount is stored only if there is no price yet', async () => {
    const importPrices = (...prices: JsonRecord[]) =>
      upsertPricesOfCards(LORCANA, [{ id: 'card', variants: [{ name: 'normal', prices }] }])
    await importPrices({ type: 'raw', market: 5, low: 4 })
    // The raw price exists, so the empty entry must not erase 5 and 4. The graded one is new and
    // is stored without amounts, which records that the provider lists it.
    await importPrices({ type: 'raw', market: null }, { type: 'graded', grade: '10' })
    // Postgres sorts nulls last, so the priced row comes first. Numeric columns arrive as strings.
    expect(await sql('select market_usd, low_usd from lorcana_scrydex_prices order by market_usd')).toEqual([
      { market_usd: '5', low_usd: '4' },
      { market_usd: null, low_usd: null },
    ])
  })

  test('the audit names what is missing and why, past a thousand prices', async () => {
    for (let page = 1; page <= 3; page++) await importCards()
    // Three different kinds of damage: SIL-1 is gone with both its variants, SIL-2 has lost one of
    // two, and SIL-3 keeps its variants but has signed prices alone.
    await sql(`delete from lorcana_scrydex_cards where scrydex_id = 'SIL-1'`)
    await sql(`update lorcana_scrydex_cards set variants = '[{"name": "normal"}]' where scrydex_id = 'SIL-2'`)
    await sql(`update lorcana_scrydex_prices set is_signed = true where scrydex_card_id = 'SIL-3'`)
    const audit = await auditLorcanaVariants('SIL')
    // 120 cards with two variants make 240. Two are lost with SIL-1 and one with SIL-2, which
    // leaves 237; SIL-3 still counts as visible.
    expect(audit).toMatchObject({
      source_variants_count: 240,
      public_visible_variants_count: 237,
      missing_price_rows_count: 2,
    })
    expect(audit.missing_examples.map((row) => row.exclusion_reason)).toEqual([
      'missing_from_storage',
      'missing_from_storage',
      'variant_not_stored',
    ])
  })

  test('the raw test shows a refusal, and needs an id for the cards of an expansion', async () => {
    await provider.addFault({ when: [], answer: { status: 500, body: { error: 'Down' } } })
    // The provider's refusal is returned as a sample for the admin to read, whereas the absent
    // expansion id below is an error of the caller and throws.
    expect(await sampleLorcanaEndpoint({ endpoint: 'cards', pageSize: 3 })).toMatchObject({
      ok: false,
      sample: { error: 'Down' },
    })
    await expect(sampleLorcanaEndpoint({ endpoint: 'expansion_cards', pageSize: 3 })).rejects.toThrow(
      'expansionId required',
    )
  })
})

describe('One Piece in English', () => {
  test('a finished import returns "complete" only while no card of its set is missing', async () => {
    await syncExpansions(OP_EN, { dryRun: false })
    expect(await syncCardPage(OP_EN, pageOf('SI02'))).toMatchObject({ done: true })
    const jobs = await count('op_en_scrydex_sync_jobs')
    // With the set complete, the call ends early and writes no job row, which the unchanged count
    // shows.
    expect(await syncCardPage(OP_EN, pageOf('SI02'))).toMatchObject({ status: 'complete', page: 1 })
    expect(await count('op_en_scrydex_sync_jobs')).toBe(jobs)
    expect(await readOpEnCoverage()).toMatchObject([{ status: 'ready' }, { status: 'not_started' }])

    await sql(`delete from op_en_scrydex_cards where scrydex_id = 'SI02-1'`)
    // One absent card is enough to make the import run again. It goes on after the last page
    // instead of starting over.
    expect(await syncCardPage(OP_EN, pageOf('SI02'))).toMatchObject({ status: 'success', page: 2 })
  })

  test('a price import ends with its last page, though a card has no price', async () => {
    await syncExpansions(OP_EN, { dryRun: false })
    // With a total of 1, the single card without variants is the whole set.
    await sql(`update op_en_scrydex_expansions set total = 1`)
    const unpriced = [{ id: 'SI02-1', expansion: { id: 'SI02' } }]
    await answerWith(unpriced)
    await syncCardPage(OP_EN, pageOf('SI02'))
    await answerWith(unpriced)
    // Here the end depends on the pages read and not on the number of priced cards. If it waited
    // for a price, this set would never be done and each call would ask again.
    expect(await syncPricePage(OP_EN, pageOf('SI02'))).toMatchObject({ cardsWithPrices: 0, done: true })
    expect(await syncPricePage(OP_EN, pageOf('SI02'))).toMatchObject({ status: 'complete' })
  })

  test('a page with cards of another set aborts the import and leaves the cursor', async () => {
    await answerWith(foreignCards)
    // Not one card belongs to SI01, so the import returns an aborted result instead of throwing.
    // Compare the Lorcana page above, where a single foreign card is merely left out.
    expect(await syncCardPage(OP_EN, pageOf('SI01'))).toMatchObject({ ok: false, aborted: true })
    expect(await count(`op_en_scrydex_sync_jobs where status = 'error'`)).toBe(1)
    expect(await syncCardPage(OP_EN, pageOf('SI01'))).toMatchObject({ page: 1, resumeSource: 'fresh' })
  })

  test('the audit leaves out reprints of other sets and counts missing chase variants', async () => {
    const raw = (condition: string, market: number) => ({ type: 'raw', condition, market })
    // The LP price is higher and comes first, so the 3 expected below shows that the audit picks
    // the NM price and not the first or the highest.
    const stored = {
      id: 'A',
      expansion_id: 'SI01',
      variants: [{ name: 'foil', prices: [raw('LP', 9), raw('NM', 3)] }],
    }
    // B is never imported. Its reprint names PRB01 as its printing and does not count as missing,
    // which leaves mangaAltArt and spare, of which the first alone is a chase variant.
    const missing = {
      id: 'B',
      variants: [
        { name: 'mangaAltArt', prices: [raw('NM', 900)] },
        { name: 'reprint', printings: ['PRB01'] },
        { name: 'spare' },
      ],
    }
    await answerWith([stored])
    await syncCardPage(OP_EN, pageOf('SI01'))
    await answerWith([stored, missing])
    // All four source variants are counted, but the reprint gets no row. The missing chase variant
    // comes first, then the stored foil, then the spare without a price.
    expect(await auditOpEnVariants('SI01')).toMatchObject({
      source_all_variants_count: 4,
      missing_source_variants_count: 2,
      missing_chase_variants_count: 1,
      rows: [
        { variant_key: 'B__mangaAltArt', exclusion_reason: 'missing_from_storage' },
        { source_market_usd: 3, selected_public_price: 3, stored_price_row_id: expect.any(String) },
        { source_market_usd: null },
      ],
    })
  })
})

describe('Riftbound', () => {
  const whole = { expansionId: 'SIR', includePrices: true, dryRun: false }

  test('reads a whole set in pages of the size that the provider returns', async () => {
    await syncExpansions(RIFTBOUND, { dryRun: false })
    // The import asks for more than 100 cards but gets at most 100, so it must count pages by what
    // came back: 100, 100 and 60.
    await provider.addFault({ when: ['/cards'], pageSize: 100, times: 3 })
    expect(await importRiftboundCards(whole)).toMatchObject({
      imported: 260,
      prices: 2600,
      pages: 3,
      diagnostics: { effective_page_size: 100, page_size_mismatch: expect.stringContaining('returned 100') },
    })
    // SIR is complete, so the 30 missing cards are those of the other set.
    expect(await estimateFullSync()).toMatchObject({ missingCards: 30, estimatedCredits: 5 })

    // A price of 0 counts as no price, just like null. The ten rows of SIR-260 still exist, which
    // the report tells apart from a card without rows.
    await sql(
      `update riftbound_scrydex_prices set market_usd = 0, low_usd = null where scrydex_card_id = 'SIR-260'`,
    )
    expect(await findUnpricedCards('SIR')).toMatchObject({
      status: 'prices_partial',
      cards: [{ scrydex_id: 'SIR-260', prices_exist_but_null_or_zero: true, price_row_count: 10 }],
    })
    // Importing the one card again overwrites its emptied rows, and the set is ready without a new
    // import of the other 259.
    expect(await importRiftboundCard({ scrydexId: 'SIR-260', dryRun: false })).toMatchObject({ prices: 10 })
    expect(await findUnpricedCards('SIR')).toMatchObject({ status: 'market_data_ready' })
  })

  test('stores every price of a page that holds more than one write takes', async () => {
    // At full size the first page alone has 250 cards and 2500 prices. The rows are counted as
    // well, because the reported number would not show a write that was cut short.
    expect(await importRiftboundCards(whole)).toMatchObject({ pages: 2, prices: 2600 })
    expect(await count('riftbound_scrydex_prices')).toBe(2600)
  })

  test('a page with cards of another set fails a card import, and is skipped by a price import', async () => {
    await answerWith(foreignCards)
    await expect(importRiftboundCards(whole)).rejects.toThrow('do not belong')
    // The foreign cards fill a whole page of 250. The price import passes over them and goes on to
    // page 2, whose 10 cards of SIR give the 100 prices.
    await answerWith(Array(250).fill(foreignCards[0]))
    expect(await importRiftboundPrices(whole)).toMatchObject({ pages: 2, prices: 100 })
  })
})
