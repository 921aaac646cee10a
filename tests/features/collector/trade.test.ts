import { afterAll, expect, test } from 'vitest'
import { findTradeReference } from '@/lib/collector/trade/resolve-reference.server'
import { findTradeCards } from '@/lib/collector/trade/search-cards.server'
import type { TradeReferenceRequest } from '@/lib/collector/trade/trade-schema'
import { openMarketplace } from '../../marketplace.ts'

const backend = await openMarketplace()
afterAll(() => backend.stop())
process.env.SUPABASE_URL = backend.url
process.env.SUPABASE_SERVICE_ROLE_KEY = backend.serviceRoleKey

await backend.database.exec(`
  insert into holvane_fx_rates (base_currency, quote_currency, rate) values ('USD', 'PHP', 50);
  insert into dozad_cards (code, name, holvane_image_url)
  values ('OP01-001', 'Zoro', 'https://holvane.test/zoro.webp'), ('OP01-002', 'Law (100%, really)', null);
  insert into op_yuyutei_prices (card_id, card_name_jp, rarity_section, yuyutei_variant_index, price_jpy, source_url)
  values ('OP01-001', 'ゾロ', 'L', 1, 1000, 'a'), ('OP01-001', 'ゾロ(パラレル)', 'P-L', 2, 20000, 'b'),
    ('OP01-003', 'ルフィ', 'L', 1, 1000, 'a'), ('OP01-003', 'ルフィ(パラレル)', 'P-L', 1, 20000, 'a'),
    ('OP01-004', 'ウソップ', 'UC', 1, 1000, 'a'), ('OP01-004', 'ウソップ', 'SP', 1, 20000, 'a');
  insert into gundam_yuyutei_prices (card_code, rarity_section, yuyutei_variant_index, price_jpy, is_parallel, source_url)
  values ('GD01-001', 'LR+', 1, 9000, true, 'a'), ('GD01-001', 'LR', 2, 500, false, 'b'),
    ('GD01-002', 'U', 1, 500, false, 'a'), ('GD01-002', 'SP', 1, 9000, false, 'a');
  insert into riftbound_scrydex_cards (scrydex_id, name) values ('OGN-1', 'Jinx');
  insert into pokemon_cards (card_id, name, set_id, source, language, number, printed_total, rarity)
  values ('sv1-87', 'Pikachu', 'sv1', 'demo', 'en', '087', 86, null),
    ('sv1-88', 'Mew', 'sv1', 'demo', 'en', '088', 86, 'Gold'), ('jp-9', 'Mew', 'jp', 'demo', 'jp', '009', 78, null),
    ('xy1-9', 'Pikachu', 'xy1', 'demo', 'en', '9', 78, null), ('xy1-10', 'Mew', 'xy1', 'demo', 'en', '9', 78, null);
  insert into pokemon_scrydex_cards (scrydex_id, holvane_card_id) values ('outside-87', 'sv1-87');
  insert into pokemon_scrydex_prices (scrydex_card_id, variant, price_type, company, grade, is_signed, market_price, currency)
  values ('outside-87', 'holofoil', 'graded', 'PSA', '10', true, 900, 'USD'),
    ('outside-87', 'reverseHolofoil', 'graded', 'PSA', '10', false, 300, 'USD'),
    ('outside-87', 'holofoil', 'graded', 'PSA', '10', false, 100, 'USD'),
    ('outside-87', 'holofoil', 'graded', 'ARS', '10', false, 10000, 'JPY'),
    ('outside-87', 'holofoil', 'graded', 'CGC', '10', true, 800, 'USD'),
    ('outside-87', 'holofoil', 'raw', '', '', false, 4, 'USD');
`)

test.each([
  ['one_piece', 'op01 -001', ['L · #1 · ¥1,000', 'パラレル · P-L · #2 · ¥20,000']],
  ['one_piece', 'law (100%', ['OP01-002']],
  ['one_piece', 'law manga', ['OP01-002']],
  ['one_piece', '_', []],
  ['pokemon', '#87', ['087/86']],
  ['pokemon', '087/085', []],
  ['pokemon', 'mew gold', ['009/78']],
  ['pokemon', 'pikachu 9/78', ['9/78']],
  ['pokemon', 'mew 9/78', ['009/78', '9/78']],
  ['gundam', 'gd01-001', ['LR+ · #1 · Parallel · ¥9,000', 'LR · #2 · ¥500']],
  ['riftbound', 'jinx', ['OGN-1']],
] as const)('searching %s for "%s"', async (game, query, labels) => {
  const hits = await findTradeCards({ game, query, limit: 12, language: 'Japanese' })
  expect(hits.map((hit) => hit.variant_label ?? hit.number_label ?? hit.code)).toEqual(labels)
})

test('a One Piece tile without a picture shows our own copy of the card', async () => {
  const [hit] = await findTradeCards({ game: 'one_piece', query: 'zoro', limit: 12 })
  expect(hit?.image_url).toBe('https://holvane.test/zoro.webp')
})

const zoro = { game: 'one_piece', language: 'Japanese', format: 'Raw', cardId: 'OP01-001' } as const
const gundam = { ...zoro, game: 'gundam', cardId: 'GD01-001' } as const
const slab = { game: 'pokemon', language: 'English', format: 'Slab', cardId: 'sv1-87', grade: '10' } as const

test.each<[TradeReferenceRequest, string, number | null]>([
  [zoro, 'OP JP Raw → Yuyutei', 380],
  [{ ...zoro, cardId: 'OP01-003' }, 'OP JP Raw → Yuyutei', 380],
  [{ ...zoro, cardId: 'OP01-004' }, 'OP JP Raw → Yuyutei', 380],
  [{ ...zoro, variantKey: 'P-L#2' }, 'OP JP Raw → Yuyutei', 7600],
  [{ ...zoro, variantKey: 'P-L#1' }, 'OP JP Raw → no cache', null],
  [gundam, 'Gundam JP Raw → Yuyutei', 190],
  [{ ...gundam, cardId: 'GD01-002' }, 'Gundam JP Raw → Yuyutei', 190],
  [{ ...gundam, variantKey: 'default#1' }, 'Gundam JP Raw → Yuyutei', 3420],
  [{ ...slab, gradingCompany: 'psa' }, 'PKM ENG Slab → Scrydex', 5000],
  [{ ...slab, gradingCompany: 'ARS' }, 'PKM ENG Slab → Scrydex', 3800],
  [{ ...slab, gradingCompany: 'CGC' }, 'PKM ENG Slab → manual', null],
  [{ ...slab, gradingCompany: '%' }, 'PKM ENG Slab → manual', null],
  [{ ...slab, language: 'Japanese' }, 'PKM JP → manual', null],
  [{ ...slab, format: 'Raw' }, 'pokemon English Raw → Holvane Market Reference', 200],
])('the reference of %j', async (request, ruleApplied, phpEstimate) => {
  expect(await findTradeReference(request)).toMatchObject({ ruleApplied, phpEstimate })
})

test('the listings of a card count by the card that they name, not by what their titles hold', async () => {
  await backend.makeListing({ title: 'Pikachu', set_name: 'sv1', card_number: '87' })
  await backend.makeListing({ title: 'Pikachu sv1-870 870/900', card_number: '870/900' })
  expect(await findTradeReference({ ...slab, format: 'Raw' })).toMatchObject({ activeListingsCount: 1 })
})

test('only listings that are on the market count', async () => {
  for (const status of ['approved', 'pending']) {
    await backend.makeListing({ game: 'one_piece', card_number: 'OP01-001', status })
  }
  expect(await findTradeReference(zoro)).toMatchObject({ activeListingsCount: 1, lowPhp: 342, highPhp: 418 })
  await backend.asOwner('update profiles set shadow_banned = true where id = $1', [backend.seller])
  expect(await findTradeReference(zoro)).toMatchObject({ activeListingsCount: 0 })
})
