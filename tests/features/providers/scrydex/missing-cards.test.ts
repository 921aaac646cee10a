/*
 * Checks how imports treat pages that hold fewer cards than the set should have. A short page
 * first fails and keeps the cursor, so that the next run asks for it again; at the third attempt
 * the import moves on and carries a warning instead. The same table of imports is run through both
 * outcomes, and the later tests cover limited price runs, whole-set imports and scheduled passes.
 * The order of calls matters, since each run continues from the cursor that the one before has
 * stored.
 */
import { expect, test } from 'vitest'
import { LORCANA } from '@/lib/lorcana-scrydex.server'
import { OP_EN } from '@/lib/op-en-scrydex.server'
import { syncExpansions } from '@/lib/providers/scrydex/catalogue.server'
import { reportCardPage } from '@/lib/providers/scrydex/import-reports'
import { pageInput, pokemonPageInput } from '@/lib/providers/scrydex/input-schemas'
import { syncCardPage, syncPricePage } from '@/lib/providers/scrydex/page-import.server'
import { importPokemonCardPage } from '@/lib/providers/scrydex/pokemon/card-page.server'
import { importPokemonPricePage } from '@/lib/providers/scrydex/pokemon/price-page.server'
import { importPokemonExpansions } from '@/lib/providers/scrydex/pokemon/single-imports.server'
import {
  importRiftboundCards,
  importRiftboundPrices,
} from '@/lib/providers/scrydex/riftbound/riftbound-import.server'
import { runPokemonAutoLaneTick } from '@/lib/providers/sync-automation/pokemon-lanes.server'
import { RIFTBOUND } from '@/lib/riftbound-scrydex.server'
import { startScrydex } from './scrydex-backend'

const { provider, sql, count } = await startScrydex()

/**
 * A valid answer without cards and without total_count, so the totals in the messages must come
 * from something read before.
 */
const EMPTY = { answer: { body: { data: [] } } }
const pageOf = (expansionId: string) => pageInput(250).parse({ expansionId })
const pokemonPage = pokemonPageInput.parse({ expansionId: 'si1' })
const lorcanaCards = () => syncCardPage(LORCANA, pageOf('SIL'))

/**
 * Each run is a function because calling it again imports the next page. The third column is the
 * table whose rows are counted at the end.
 */
const IMPORTS: [name: string, set: string, rows: string, run: () => Promise<{ done?: boolean }>][] = [
  ['Lorcana cards', 'SIL', 'lorcana_scrydex_cards', lorcanaCards],
  ['Lorcana prices', 'SIL', 'lorcana_scrydex_prices', () => syncPricePage(LORCANA, pageOf('SIL'))],
  ['One Piece cards', 'SI01', 'op_en_scrydex_cards', () => syncCardPage(OP_EN, pageOf('SI01'))],
  ['One Piece prices', 'SI01', 'op_en_scrydex_prices', () => syncPricePage(OP_EN, pageOf('SI01'))],
  ['Pokémon cards', 'si1', 'pokemon_scrydex_cards', () => importPokemonCardPage(pokemonPage)],
  ['Pokémon prices', 'si1', 'pokemon_scrydex_prices', () => importPokemonPricePage(pokemonPage)],
]

const importCatalogues = () =>
  Promise.all([
    importPokemonExpansions({ dryRun: false }),
    ...[LORCANA, OP_EN, RIFTBOUND].map((game) => syncExpansions(game, { dryRun: false })),
  ])

test.each(IMPORTS)('%s: a page that comes empty or short is asked for again', async (_, set, rows, run) => {
  await importCatalogues()
  await run()
  await provider.addFault({ when: ['page=2'], ...EMPTY })
  // Page 1 brought 50 of 120 cards, which leaves 70.
  await expect(run()).rejects.toThrow('70 of 120 cards missing from page 2 on')
  // Card 51 is the first of page 2. With it the page is short rather than empty, and the number
  // missing falls to 69, but the page is still refused.
  const data = [{ id: `${set}-51`, expansion: { id: set } }]
  await provider.addFault({ when: ['page=2'], answer: { body: { data, total_count: 120 } } })
  await expect(run()).rejects.toThrow('69 of 120')
  // Page 2 is now whole and page 3 is the last. The final count is exact, so the refused attempts
  // have left no gaps or extra rows: 120 cards, or ten prices for each.
  expect([(await run()).done, (await run()).done]).toEqual([false, true])
  expect(await count(rows)).toBe(rows.endsWith('cards') ? 120 : 1200)
})

// The rest pattern takes the fourth column, the run, and leaves out the others.
test.each(IMPORTS)('%s: a page that stays empty is skipped at the third attempt', async (...[, , , run]) => {
  await importCatalogues()
  await run()
  await provider.addFault({ when: ['page=2'], times: 9, ...EMPTY })
  for (const _try of [1, 2]) await expect(run()).rejects.toThrow('70 of 120')
  expect(await run()).toMatchObject({
    done: false,
    nextPage: 3,
    warning: '70 of 120 cards missing from page 2 on',
  })
  // Page 3 adds 20 cards to the 50 of page 1, so 50 remain missing, and the last page reports the
  // total for the set.
  expect(await run()).toMatchObject({ page: 3, done: true, warning: '50 of 120 cards missing' })
})

test('the missing cards of a page count once, however many runs its prices take', async () => {
  await importCatalogues()
  const data = Array.from({ length: 48 }, (_, index) => ({
    id: `si1-${index + 1}`,
    expansion: { id: 'si1' },
  }))
  // Page 1 is answered with 48 of its 50 cards four times: for two refused attempts and for the
  // two runs that its prices take.
  await provider.addFault({ when: ['page=1'], times: 4, answer: { body: { data, total_count: 120 } } })
  const run = () => importPokemonPricePage({ ...pokemonPage, pageSize: 50, limit: 25 })
  for (const _try of [1, 2]) await expect(run()).rejects.toThrow('72 of 120')
  // With 25 cards a run, page 1 needs two runs (25 and 23) and so does page 2, hence 1, 2, 2, 3.
  // Page 3 has 20 cards and needs one. Counting the gap of page 1 in both its runs would give 4
  // missing instead of 2.
  for (const nextPage of [1, 2, 2, 3]) expect(await run()).toMatchObject({ nextPage })
  expect(await run()).toMatchObject({ done: true, warning: '2 of 120 cards missing' })
})

test('the console says what a finished import has left out', async () => {
  await importCatalogues()
  await lorcanaCards()
  // Both cards belong to page 1, which the cursor has passed, so the remaining runs don't bring
  // them back.
  await sql(`delete from lorcana_scrydex_cards where scrydex_id in ('SIL-1', 'SIL-2')`)
  await lorcanaCards()
  expect(reportCardPage(await lorcanaCards())).toEqual([
    ['warning', 'Cards complete · last page 3 · 2 of 120 cards missing'],
  ])
})

test('a set without cards is done at once', async () => {
  // A total of 0 makes an empty answer complete, where other sets would be asked for again.
  await sql(`insert into lorcana_scrydex_expansions (expansion_id, total) values ('NEW', 0)`)
  expect(await syncCardPage(LORCANA, pageOf('NEW'))).toMatchObject({ done: true, returnedCount: 0 })
})

test('a Riftbound import continues past an empty page, then fails because cards are missing', async () => {
  const whole = { expansionId: 'SIR', includePrices: true, dryRun: false }
  await provider.addFault({ when: ['/cards'], pageSize: 100 })
  await provider.addFault({ when: ['page=2'], ...EMPTY })
  // The first page is cut to 100 cards and the second is empty, so 260 - 100 = 160 are missing.
  // The failure does not stick: the next call reads the whole set.
  await expect(importRiftboundCards(whole)).rejects.toThrow('160 of 260 cards missing')
  expect(await importRiftboundCards(whole)).toMatchObject({ imported: 260, warning: null })
  // At full size page 1 holds 250 cards and page 2 the last 10. The fault lasts for three calls,
  // of which the third accepts the gap with a warning.
  await provider.addFault({ when: ['page=2'], times: 3, ...EMPTY })
  for (const _try of [1, 2]) await expect(importRiftboundPrices(whole)).rejects.toThrow('10 of 260')
  expect(await importRiftboundPrices(whole)).toMatchObject({ warning: '10 of 260 cards missing' })
})

test('scheduled passes request an empty page up to three times, and only once in later rounds', async () => {
  await importCatalogues()
  await sql(
    `update pokemon_scrydex_expansions set sync_lane = case expansion_id when 'si1' then 'priority' else 'off' end`,
  )
  // Returns the next page and the number of errors, or an empty list if the pass did not run,
  // which matches none of the expectations.
  const runPass = async () => {
    const pass = await runPokemonAutoLaneTick('priority', { force: true })
    return pass.ran ? [pass.sets[0]?.next_page, pass.errors.length] : []
  }
  expect(await runPass()).toEqual([2, 0])
  // Four empty answers are enough for three attempts in this round and one in the next. Page 2 is
  // the last page, so giving up on it leads back to page 1. In the next round the same empty page
  // passes at once, without an error.
  await provider.addFault({ when: ['page=2'], times: 4, ...EMPTY })
  expect([await runPass(), await runPass(), await runPass()]).toEqual([
    [2, 1],
    [2, 1],
    [1, 0],
  ])
  expect([await runPass(), await runPass()]).toEqual([
    [2, 0],
    [1, 0],
  ])
})
