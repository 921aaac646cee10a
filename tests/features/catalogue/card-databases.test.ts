/*
 * Seeds one backend with small card databases for several games and calls the catalogue's server
 * functions on them directly. The rows are built around edge cases: tables longer than one
 * response, codes spelled in different ways, missing prices and sets that must stay hidden. The
 * tests share these rows and leave them unchanged, but the last one withdraws a right and does not
 * give it back, so it has to stay last.
 */
import { afterAll, describe, expect, test } from 'vitest'
import { fetchPrintedSets } from '@/lib/catalogue/card-database/printings.server'
import { fetchGundamSetCards, fetchGundamSets } from '@/lib/catalogue/gundam/gundam-tiles.server'
import {
  buildLorcanaPublicExpansion,
  fetchLorcanaCardDetail,
} from '@/lib/catalogue/lorcana/lorcana-cards.server'
import { fetchDozadSetCards, fetchDozadSets } from '@/lib/catalogue/one-piece/dozad-sets.server'
import { buildOpEnPublicExpansion, fetchOpEnCardDetail } from '@/lib/catalogue/one-piece/op-en-cards.server'
import { fetchPokemonCardDetail } from '@/lib/catalogue/pokemon/pokemon-card-detail.server'
import { fetchPokemonSetCards, findPokemonCatalogueCards } from '@/lib/catalogue/pokemon/pokemon-cards.server'
import { fetchPokemonSet, fetchPokemonSets } from '@/lib/catalogue/pokemon/pokemon-sets.server'
import { fetchRiftboundSetCards } from '@/lib/catalogue/riftbound/riftbound-cards.server'
import { fetchRiftboundSets } from '@/lib/catalogue/riftbound/riftbound-sets.server'
import { startTestBackend } from '../../../local-backend/testing/start-test-backend.ts'

const backend = await startTestBackend()
// The imported modules are loaded before these lines run, so the functions under test can find the
// settings only at the time they are called.
process.env.SUPABASE_URL = backend.url
process.env.SUPABASE_SERVICE_ROLE_KEY = backend.serviceRoleKey
afterAll(() => backend.stop())

/**
 * Goes into the price insert below, where 120 cards with three variants in five conditions become
 * 1800 rows. Near mint costs 5 and every other condition 9, so a price taken from the wrong
 * condition shows at once.
 */
const CONDITIONS = `unnest('{NM,LP,MP,HP,DM}'::text[]) condition`
// The bulk rows are generated so that their numbers can be worked out: 250 graded prices and 26
// days with 50 grades of history for `base1-4`, 1100 Lorcana cards and 2100 Gundam tiles. The rows
// written out by hand carry the odd cases, such as a logo that is a number, a translated name with
// blanks around it, or a set code in lower case.
await backend.database.exec(`
  insert into pokemon_scrydex_expansions (expansion_id, name, series, language_code, release_date, raw_payload) values
    ('base1', 'Base', null, 'EN', '1999-01-09', '{"logo": "generic", "symbol": "s"}'),
    ('sv2a', 'ポケモンカード151', 'SV', 'JA', '2023-06-16', '{"logo": 7, "translation": {"en": {"name": " Card 151 "}}}'),
    ('me1', 'Mega', 'ME', 'EN', '2025-09-26', null), ('TCGP-a1', 'Apex', null, 'EN', null, null),
    ('big', 'Pickpockets', null, 'EN', null, null);
  insert into pokemon_scrydex_cards (scrydex_id, name, number, printed_number, expansion_id, language_code, raw_payload) values
    ('base1-4', 'Charizard', '4', '4/102', 'base1', 'EN', null), ('base1-25', 'Dewgong', '25', '25/102', 'base1', 'EN', null),
    ('sv2a-25', 'ピカチュウ', '025', '025/165', 'sv2a', 'JA', '{"translation": {"en": {"name": "Pikachu"}}}'),
    ('tcgp-a1-25', 'Pikachu', '25', '25/102', 'TCGP-a1', 'EN', null);
  update pokemon_scrydex_cards set expansion = '{"translation": {"en": {"name": "Card 151"}}}' where expansion_id = 'sv2a';
  insert into pokemon_scrydex_cards (scrydex_id, name, expansion_id, expansion_sort_order)
  select 'big_' || n || 'x', 'Ditto', 'big', n from generate_series(1, 120) n;
  insert into pokemon_scrydex_prices (scrydex_card_id, variant, condition, price_type, market_price)
  select 'big_' || n || 'x', variant, condition, 'raw', case condition when 'NM' then 5 else 9 end
  from generate_series(1, 120) n, unnest('{normal,holofoil,reverseHolofoil}'::text[]) variant, ${CONDITIONS};
  insert into pokemon_scrydex_prices (scrydex_card_id, price_type, grade, market_price)
  select 'base1-4', 'GRADED', n, 1000 + n from generate_series(1, 250) n union all select 'base1-4', '', '0', 300;
  insert into pokemon_scrydex_price_history (scrydex_card_id, date, grade)
  select 'base1-4', current_date - day, n from generate_series(0, 25) day, generate_series(1, 50) n;

  insert into op_en_scrydex_expansions (expansion_id) values ('OP01'), ('OP02');
  insert into op_en_scrydex_cards (scrydex_id, expansion_id, number, printings, variants) values
    ('OP01-001', 'OP01', '1', '["op01"]', '[{"name": "foil"}, {"name": "altArt", "printings": ["PRB01"]}]'),
    ('OP01-002', 'OP01', '2', null, null), ('OP01-003', 'OP01', '3', null, '[]');
  insert into op_en_scrydex_prices (scrydex_card_id, variant_name, condition, price_type, is_signed, market_usd) values
    ('OP01-001', 'Foil', 'NM', 'raw', true, 900), ('OP01-001', 'Foil', 'LP', 'raw', false, 2),
    ('OP01-002', 'reprint', 'NM', 'raw', false, null), ('OP01-002', 'reprint', 'LP', 'raw', false, 3);

  insert into lorcana_scrydex_expansions (expansion_id) values ('TFC');
  insert into lorcana_scrydex_cards (scrydex_id, expansion_id, variants)
  select 'TFC-' || n, 'TFC', '[{"name": "enchanted"}, {"name": "coldFoil"}]' from generate_series(1, 1100) n;
  insert into lorcana_scrydex_prices (scrydex_card_id, variant_name, condition, price_type, market_usd)
  select scrydex_id, 'coldfoil', 'NM', 'raw', 2 from lorcana_scrydex_cards
  union all select 'TFC-1', 'promo', 'NM', 'raw', 8;

  insert into riftbound_scrydex_expansions (expansion_id, name) values ('OGN', 'a b'), ('SFD', 'Empty');
  insert into riftbound_scrydex_cards (scrydex_id, expansion_id) values ('OGN-1', 'OGN'), ('OGN-2', 'OGN');
  insert into riftbound_scrydex_prices (scrydex_card_id, expansion_id, low_usd) values ('OGN-1', 'OGN', 4), ('OGN-2', 'OGN', 0);

  insert into gundam_yuyutei_prices (card_code, set_code, rarity_section, price_jpy, source_url)
  select 'GD01-' || n, 'GD01', 'C', nullif(n, 1), '' from generate_series(1, 2100) n
  union all values ('GD01-0', 'gd01', 'C', 5, ''), ('X', null, 'C', 5, ''), ('P-001', 'EXPR1', 'C', 5, '');

  insert into op_yuyutei_sets (set_code, set_name, is_active, yuyutei_url) values ('OP-01', 'Romance Dawn', true, ''), ('OP10', 'Royal', false, '');
  insert into op_yuyutei_prices (card_id, set_code, rarity_section, source_url) values ('OP01-001', 'OP01', 'L', ''), ('OP10-001', 'OP10', 'L', '');
  insert into dozad_cards (code, name, set_code) values ('OP01-001', 'Zoro', 'OP-01'), ('OP01-002', 'Law', 'OP-01'), ('OP02-001', 'Newgate', 'OP2');
`)

describe('Pokémon', () => {
  // The latest release comes first. `me1` has no cards, so it appears only when empty sets are
  // asked for. `card-151` finds the Japanese set by its translated name with the hyphen read as a
  // blank, and `_` is no wildcard. An offset past the end gives an empty list and no error.
  test.each([
    [{}, ['sv2a', 'base1']],
    [{ includeEmpty: true, language: 'english' }, ['me1', 'base1']],
    [{ search: 'card-151' }, ['sv2a']],
    [{ search: 'base set' }, ['base1']],
    [{ search: '_' }, []],
    [{ offset: 50 }, []],
  ])('the sets for %j are %j', async (filter, ids) => {
    const { sets } = await fetchPokemonSets({ includeEmpty: false, limit: 24, offset: 0, ...filter })
    expect(sets.map((set) => set.expansion_id)).toEqual(ids)
  })

  test('a set shows no generic logo, and one of the digital game does not exist', async () => {
    expect(await fetchPokemonSet('base1')).toMatchObject({
      logo_url: null,
      symbol_url: 's',
      synced_card_count: 2,
    })
    // The stored logo is the number 7, which is no address and gives null. The translated name
    // loses the blanks around it.
    expect(await fetchPokemonSet('sv2a')).toMatchObject({ logo_url: null, name_en: 'Card 151' })
    expect(await fetchPokemonSet('big')).not.toBeNull()
    // The digital set is hidden on every path: as a set, as a list of cards and as a single card,
    // even though its rows exist and the card's id spells the prefix in lower case.
    expect(await fetchPokemonSet('TCGP-a1')).toBeNull()
    expect(await fetchPokemonSetCards('TCGP-a1', { limit: 60 })).toEqual({ total: 0, cards: [] })
    expect((await fetchPokemonCardDetail('tcgp-a1-25', 30)).card).toBeNull()
    expect((await fetchPokemonCardDetail('sv2a-25', 30)).card?.expansion_name_en).toBe('Card 151')
  })

  // `25/102` needs both parts to match. No card is printed `25/999`, so that search falls back on
  // the number alone and also finds `025`, as leading zeros do not count. The words `alt art` do
  // not keep `pika` from finding its card. The last two would match something if their characters
  // were read as a wildcard or as filter syntax.
  test.each([
    ['25/102', ['base1-25']],
    ['25/999', ['sv2a-25', 'base1-25']],
    ['#25', ['sv2a-25', 'base1-25']],
    ['PIKA', ['sv2a-25']],
    ['card 151', ['sv2a-25']],
    ['pika alt art', ['sv2a-25']],
    ['char_zard', []],
    ['x),name.neq.(y', []],
  ])('the search for %s finds %j', async (query, ids) => {
    const { cards } = await findPokemonCatalogueCards({ query, expansion_id: undefined, limit: 50 })
    // The 120 bulk cards are left out of the comparison, so these cases say nothing about them.
    // The order of the others does count.
    expect(cards.map((card) => card.scrydex_id).filter((id) => !id.startsWith('big'))).toEqual(ids)
  })

  test('every card of a set has its prices, also beyond a thousand of them', async () => {
    const { cards, total } = await fetchPokemonSetCards('big', { limit: 110 })
    // `total` counts the whole set, while the list stops at the limit.
    expect([cards.length, total]).toEqual([110, 120])
    const previews = cards.map(({ variants }) =>
      variants.map((one) => `${one.variant} ${one.market_price}`).join(),
    )
    // The 110 cards have 1650 price rows between them. A card whose prices were cut off would add
    // a second text to the set, and so would one priced at 9.
    expect(new Set(previews)).toEqual(new Set(['holofoil 5,normal 5,reverseHolofoil 5']))
  })

  test('a famous card keeps its plain price and its newest history', async () => {
    const { raw_prices, graded_prices, history } = await fetchPokemonCardDetail('base1-4', 30)
    // The plain price is 300 and the 250 graded ones run from 1001 to 1250, so in a single list
    // cut off after the dearest it would be lost. Graded prices stop at 200, and the 1300 rows of
    // history at 1000.
    expect([raw_prices.length, graded_prices.length, history.length]).toEqual([1, 200, 1000])
    // With 50 rows a day, 1000 rows cover 20 whole days.
    expect(new Set(history.map((row) => row.date)).size).toBe(20)
    // The newest row comes last, so the cut removed the oldest days. A date is read as midnight
    // UTC, which can lie almost a day back, hence the margin of two days.
    expect(Date.now() - Date.parse(history.at(-1)!.date)).toBeLessThan(2 * 86_400_000)
  })
})

describe('printings', () => {
  test('an English One Piece set holds the variants that were printed in it', async () => {
    const { cards, decisions } = await buildOpEnPublicExpansion('OP01')
    // Each variant is decided in its own way. `foil` names no printings, so those of its card
    // apply, and `op01` matches in spite of its case. `altArt` names another set. `OP01-002` has
    // no list of variants and takes `reprint` from its prices, while `OP01-003` has neither and
    // becomes `base`.
    expect(decisions.map(({ variant_key, reason, source }) => `${variant_key} ${reason} ${source}`)).toEqual([
      'OP01-001__foil card_printings_match variant_node',
      'OP01-001__altArt variant_printings_cross_expansion variant_node',
      'OP01-002__reprint route_expansion_fallback price_fallback',
      'OP01-003__base route_expansion_fallback base_fallback',
    ])
    // The near mint foil at 900 is signed and is passed over for the unsigned copy at 2. The 3
    // asked for a lightly played `OP01-002` does not appear, as its near mint row exists without a
    // price.
    expect(cards.map((card) => card.market_usd)).toEqual([2, null, null])
    expect(await fetchPrintedSets('op_en')).toMatchObject([
      { expansion_id: 'OP01', card_count: 3, variant_count: 4 },
    ])
  })

  test('the card page offers them all, and prices no signed copy', async () => {
    const { card, primary } = await fetchOpEnCardDetail('OP01-001', 'unknown')
    expect(card?.all_variants.map((one) => one.variant_label)).toEqual(['Foil', 'Alt Art', 'Foil'])
    // An unknown variant does not fail: the page shows a printing with a price, again that of the
    // unsigned copy.
    expect(primary).toMatchObject({ market_usd: 2, condition: 'LP' })
  })

  test('a Lorcana set of more than a thousand cards arrives whole', async () => {
    const { cards, expansion } = await buildLorcanaPublicExpansion('TFC')
    // Two variants for each of the 1100 cards make 2200.
    expect(expansion).toMatchObject({ card_count: 1100, variant_count: 2200 })
    // The prices say `coldfoil` and the cards `coldFoil`, so the names have to be joined without
    // regard to case.
    expect(cards.filter((card) => card.market_usd === 2)).toHaveLength(1100)
  })

  // Without a wish the page shows `coldFoil`, though `enchanted` stands first in the card's list
  // and `promo` costs more. `promo` is known from a price row alone and can still be asked for, in
  // any case.
  test.each([
    [undefined, 'TFC-1__coldFoil'],
    ['PROMO', 'TFC-1__promo'],
  ])('asked for the printing %s, a Lorcana card shows %s', async (variant, key) => {
    expect((await fetchLorcanaCardDetail('TFC-1', variant)).card?.variant_key).toBe(key)
  })
})

test('a Riftbound set says whether only some of its cards have prices', async () => {
  // The comma in the search stands for a gap between words, so `a,b` finds the set named `a b`.
  // The set without cards is left out.
  expect(await fetchRiftboundSets({ search: 'a,b', includeEmpty: false })).toMatchObject([
    { public_status: 'Prices partial' },
  ])
  expect(await fetchRiftboundSets({ includeEmpty: false })).toHaveLength(1)
  // A lowest price of 0 counts as no price, which is why the set above is only partly priced.
  expect((await fetchRiftboundSetCards('OGN', 800)).cards).toMatchObject([
    { primary_low_usd: 4 },
    { has_prices: false },
  ])
})

test('a Gundam set counts all its tiles, but returns at most 2000', async () => {
  // The tile filed under `gd01` joins the 2100 of `GD01`. One tile has no price, because `nullif`
  // clears the 1, so 2100 of 2101 are on the market. The row without a set code forms no set.
  expect(await fetchGundamSets()).toMatchObject([
    { set_code: 'EXPR1', category_label: 'Promo' },
    { set_code: 'GD01', card_count: 2101, market_count: 2100 },
  ])
  // Counting different ids shows that no tile is returned twice across the pages.
  expect(new Set((await fetchGundamSetCards('gd01')).cards.map((tile) => tile.id)).size).toBe(2000)
})

test('Japanese One Piece sets join the shop and the catalogue, and fall back on the catalogue', async () => {
  // `OP-01` and `OP01` are one set: the shop brings one card, the catalogue two. The numbers are
  // sorted as numbers, since as text `OP10` would come before `OP2`. The shop's inactive set is
  // still listed for its price row, but without its name.
  expect(await fetchDozadSets()).toMatchObject([
    { set_code: 'OP01', set_name: 'Romance Dawn', market_count: 1, official_count: 2 },
    { set_code: 'OP2', has_market_data: false },
    { set_code: 'OP10', set_name: null },
  ])
  const cardsOf = async (set_code: string) =>
    (await fetchDozadSetCards({ set_code, limit: 200, offset: 0 })).cards
  // Where the shop has prices, its cards make up the list and the catalogue adds the names, so
  // `OP01-002` is missing here. `OP2` has no prices, and its cards come from the catalogue with a
  // dash and null in their place.
  expect(await cardsOf('op-01')).toMatchObject([{ official_name: 'Zoro', rarity_section: 'L' }])
  expect(await cardsOf('OP2')).toMatchObject([{ id: 'OP02-001', rarity_section: '—', price_jpy: null }])
})

test('a set whose prices cannot be read fails, in place of looking unpriced', async () => {
  // With the right withdrawn the price query fails while the cards can still be read. Swallowing
  // that error would make every card look as if it had no price.
  await backend.database.exec('revoke select on riftbound_scrydex_prices from service_role')
  await expect(fetchRiftboundSetCards('OGN', 800)).rejects.toThrow(/permission denied/)
})
