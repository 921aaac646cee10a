import { readFileSync } from 'node:fs'
import { afterAll, expect, test, vi } from 'vitest'
import { LORCANA } from '@/lib/lorcana-scrydex.server'
import { OP_EN } from '@/lib/op-en-scrydex.server'
import {
  importEnglishCards,
  importJapaneseCards,
} from '@/lib/providers/catalogue-imports/pokemon/pokemon-imports.server'
import { setCardsInput } from '@/lib/providers/price-tracker/ppt-schemas'
import { syncCardsOfSet } from '@/lib/providers/price-tracker/set-cards-sync.server'
import { pageInput, pokemonPageInput } from '@/lib/providers/scrydex/input-schemas'
import { syncCardPage } from '@/lib/providers/scrydex/page-import.server'
import { importPokemonCardPage } from '@/lib/providers/scrydex/pokemon/card-page.server'
import { importPokemonPricePage } from '@/lib/providers/scrydex/pokemon/price-page.server'
import { importRiftboundCards } from '@/lib/providers/scrydex/riftbound/riftbound-import.server'
import { GUNDAM_SHOP, ONE_PIECE_SHOP } from '@/lib/providers/yuyutei/games'
import { syncActiveSets } from '@/lib/providers/yuyutei/sync-all.server'
import { readTablesOf } from '../../../local-backend/providers/demo-tables.ts'
import { startMock } from '../../../local-backend/providers/mock-provider.ts'
import { pokemonRepositoryMock, tcgdexMock } from '../../../local-backend/providers/pokemon-catalogues.ts'
import { priceTrackerMock } from '../../../local-backend/providers/price-tracker.ts'
import { scrydexMock } from '../../../local-backend/providers/scrydex/scrydex.ts'
import { yuyuteiMock } from '../../../local-backend/providers/yuyutei/yuyutei.ts'
import { startTestBackend } from '../../../local-backend/testing/start-test-backend.ts'

// The first thing that an admin tries on the demo is to import a set that exists already.

const seeds = ['20_cards', '21_card_databases', '28_sync_automation']
const backend = await startTestBackend({
  sql: seeds.map((seed) => readFileSync(`supabase/seed/${seed}.sql`, 'utf8')).join('\n'),
})
const providers = await Promise.all(
  [yuyuteiMock, scrydexMock, pokemonRepositoryMock, tcgdexMock, priceTrackerMock].map((mock) =>
    startMock(mock, readTablesOf(backend)),
  ),
)
Object.assign(process.env, ...providers.map((provider) => provider.settings), {
  SUPABASE_URL: backend.url,
  SUPABASE_SERVICE_ROLE_KEY: backend.serviceRoleKey,
})
afterAll(() => Promise.all([backend.stop(), ...providers.map((provider) => provider.stop())]))

const page = (expansionId: string) => pageInput(250).parse({ expansionId })

test.each<[name: string, sets: string[], importSet: (id: string) => Promise<object>]>([
  [
    'Pokémon',
    ['base1', 'swsh7', 'sv3pt5', 'sv2a_ja', 'me1', 'tcgp-A1'],
    (expansionId) => importPokemonCardPage(pokemonPageInput.parse({ expansionId })),
  ],
  ['Lorcana', ['TFC', 'ROF'], (id) => syncCardPage(LORCANA, page(id))],
  ['One Piece', ['OP01', 'OP05', 'ST01'], (id) => syncCardPage(OP_EN, page(id))],
  [
    'Riftbound',
    ['OGN', 'OGS'],
    (expansionId) => importRiftboundCards({ expansionId, includePrices: true, dryRun: false }),
  ],
  ['English', ['base1', 'me1'], importEnglishCards],
  ['Japanese', ['jp-SV2a'], importJapaneseCards],
  ['price tracker', ['base1', 'swsh7'], (setId) => syncCardsOfSet(setCardsInput.parse({ setId }))],
])('the mock providers have the %s sets of the demo', async (_, sets, importSet) => {
  const counts = []
  for (const id of sets) {
    const { imported, upserted } = (await importSet(id)) as { imported?: number; upserted?: number }
    counts.push([id, (imported ?? upserted ?? 0) > 0])
  }
  expect(counts).toEqual(sets.map((id) => [id, true]))
})

test('an import keeps the names and prices of the demo', async () => {
  const readCharizard = async () =>
    (
      await backend.database.asOwner((query) =>
        query(`select name, variant, condition, company, market_price::float from pokemon_scrydex_cards
          join pokemon_scrydex_prices on scrydex_card_id = scrydex_id where scrydex_id = 'base1-4' order by 2, 3, 4, 5`),
      )
    ).rows
  const before = await readCharizard()
  await importPokemonPricePage(pokemonPageInput.parse({ expansionId: 'base1' }))
  expect(await readCharizard()).toEqual(before)
  expect(before).toHaveLength(18)
})

test.each([ONE_PIECE_SHOP, GUNDAM_SHOP])(
  'a sync with the shop keeps the yen prices of the demo: $logPrefix',
  async (game) => {
    vi.spyOn(console, 'info').mockReturnValue()
    const readPrices = async () =>
      (
        await backend.database.asOwner((query) =>
          query(`select id, rarity_section, yuyutei_variant_index, card_name_jp, price_jpy, stock_text, sync_status
          from ${game.pricesTable} where source_url in (select yuyutei_url from ${game.setsTable}) order by id`),
        )
      ).rows
    const before = await readPrices()
    expect((await syncActiveSets(game, null)).synced.map((set) => set.ok)).not.toContain(false)
    expect(await readPrices()).toEqual(before)
    expect(before.length).toBeGreaterThan(20)
  },
)
