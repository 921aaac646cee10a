import { expect, test, vi } from 'vitest'
import { LORCANA } from '@/lib/lorcana-scrydex.server'
import { importEnglishCards } from '@/lib/providers/catalogue-imports/pokemon/pokemon-imports.server'
import { pageInput } from '@/lib/providers/scrydex/input-schemas'
import { syncCardPage } from '@/lib/providers/scrydex/page-import.server'
import { importRiftboundCards } from '@/lib/providers/scrydex/riftbound/riftbound-import.server'
import { pokemonRepositoryMock } from '../../../local-backend/providers/pokemon-catalogues.ts'
import { scrydexMock } from '../../../local-backend/providers/scrydex/scrydex.ts'
import { openCatalogues, playSource } from './catalogue-imports/catalogue-backend.ts'

const market = await openCatalogues()
await playSource(pokemonRepositoryMock)
await playSource(scrydexMock)

const importLorcana = () => syncCardPage(LORCANA, pageInput(100).parse({ expansionId: 'SIL' }))

test.each<[game: string, set: string, title: string, cardId: string, runImport: () => Promise<unknown>]>([
  ['pokemon', 'Made-up Meadow', 'Durant', 'mu1-1', () => importEnglishCards('mu1')],
  ['lorcana', 'Mock Lanterns', 'Brisk Tarsier', 'SIL-1', importLorcana],
  [
    'riftbound',
    'Mock Rifts',
    'Brisk Tarsier',
    'SIR-1',
    () => importRiftboundCards({ expansionId: 'SIR', includePrices: false, dryRun: false }),
  ],
])('an import of %s cards identifies earlier listings', async (game, set_name, title, cardId, runImport) => {
  // One listing more than reidentify_cards handles in a call.
  const listings = Array.from({ length: 51 }, () =>
    market.makeListing({ game, set_name, title, card_number: '1' }),
  )
  await Promise.all(listings)
  const readCards = () =>
    market.asOwner(
      `select card_id, card_set like set_name || '%' as has_set, count(*)::int from listings where set_name = $1
        group by 1, 2`,
      [set_name],
    )
  expect(await readCards()).not.toMatchObject([{ card_id: cardId }])
  await runImport()
  expect(await readCards()).toEqual([{ card_id: cardId, has_set: true, count: 51 }])
})

test('the card of a listing is looked for once, and not for each card of the catalogue', async () => {
  await market.asOwner('truncate listings cascade')
  await market.makeListing()
  await market.asOwner(`insert into pokemon_cards (card_id, name, set_id, source, language)
    select 'many-' || n, 'Card', 'many', 'test', 'en' from generate_series(1, 100) n`)
  const { rows } = await market.database.asOwner(async (query) => {
    await query(`set local track_functions = 'all'`)
    await query(`select reidentify_cards('pokemon', 'listings')`)
    return query(`select calls from pg_stat_xact_user_functions where funcname = 'identify_card'`)
  })
  expect(rows).toEqual([{ calls: 1 }])
})

test('an import succeeds even if earlier listings cannot be identified', async () => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  await market.asOwner('revoke execute on function reidentify_cards from service_role')
  await market.asOwner('truncate lorcana_scrydex_cards, lorcana_scrydex_sync_jobs cascade')
  expect(await importLorcana()).toMatchObject({ inserted: 50 })
  expect(await importLorcana()).toMatchObject({ inserted: 50 })
  expect(await syncCardPage(LORCANA, pageInput(100).parse({ expansionId: 'SIL', page: 1 }))).toMatchObject({
    inserted: 0,
  })
  expect(log.mock.calls).toEqual(Array(2).fill([expect.stringContaining('earlier lorcana listings')]))
})
