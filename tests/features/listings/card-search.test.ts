import { beforeAll, expect, test, vi } from 'vitest'
import { searchGundamTiles } from '@/lib/catalogue/gundam/search-gundam-cards.server'
import { findLorcanaPrints } from '@/lib/catalogue/lorcana/search-lorcana-cards.server'
import { findRiftboundCards } from '@/lib/catalogue/riftbound/search-riftbound-cards.server'
import { findOnePieceCards } from '@/lib/listings/card-picker/one-piece-cards'
import { findPokemonCards } from '@/lib/listings/card-picker/pokemon-cards'
import { backend } from '../member-backend.ts'

vi.mock('@/lib/backend/supabase', () => import('../member-backend.ts'))
const { signal } = new AbortController()

beforeAll(async () => {
  await backend.database.exec(`
    insert into pokemon_sets (set_id, name, printed_total, total, source, language)
    values ('base1', 'Base', 102, 102, 'demo', 'en'), ('promo', 'Promo', 90, 102, 'demo', 'en');
    insert into pokemon_cards (card_id, name, set_id, set_name, number, printed_total, source, language, search_aliases)
    values ('base1-25', 'Dewgong', 'base1', 'Base', '25', null, 'demo', 'en', '{}'),
      ('promo-25', 'Mew', 'promo', 'Promo', '025', null, 'demo', 'en', '{}'),
      ('other-25', 'Muk', 'other', 'Other', '25', 102, 'demo', 'en', '{}'),
      ('sv1-25', 'Seel', 'sv1', 'Scarlet', '25', 198, 'demo', 'en', '{}'),
      ('jp-25', 'ミュウex', 'jp', 'JP', '25', 102, 'demo', 'jp', '{Mew}');
    update pokemon_cards set rarity = 'Double Rare' where name = 'Muk';
    update pokemon_cards set rarity = 'Hyper Rare' where name = 'Seel';
    insert into pokemon_scrydex_cards (scrydex_id, holvane_card_id) values ('b1-25', 'base1-25');

    insert into dozad_cards (code, name, rarity, approved)
    values ('OP01-120', 'Shanks', 'SEC', true), ('OP01-120_P1', 'Shanks', 'SEC', true), ('OP01-121', 'Yamato', 'SEC', false),
      ('OP01-016', 'Nami', 'R', true);
    insert into op_yuyutei_prices (card_id, rarity_section, price_jpy, source_url)
    values ('OP01-120', 'SEC', 980, ''), ('OP01-120', 'P-SEC', 7980, '');

    insert into gundam_yuyutei_prices (card_code, set_code, rarity_section, card_name_jp, source_url)
    values ('GD01-001', 'GD01', 'LR', 'ガンダム', ''), ('GD02-009', 'GD02', 'R', 'メッサーラ', '');
    insert into riftbound_scrydex_cards (scrydex_id, name, domain, images)
    values ('OGN-027', 'Darius, Trifarian', '["Fury"]', '[{"type": "back", "small": "b"}, {"type": "front", "medium": "f"}]');
    insert into riftbound_scrydex_cards (scrydex_id, name, number, printed_number, expansion_code, expansion_sort_order)
    values ('OGN-001', 'Blazing Scorcher', '001', '001/298', 'OGN', 1), ('OGN-298', 'Sunken Temple', '298', '298/298', 'OGN', 298);
    insert into lorcana_scrydex_cards (scrydex_id, name, version, images, variants)
    values ('TFC-7', 'Hades', 'King (of Olympus)', '{"small": "s"}',
      '[{"name": "normal"}, {"name": "coldFoil", "images": {"large": "foil"}}]');
    insert into lorcana_scrydex_expansions (expansion_id, printed_total) values ('TFC', 204);
    insert into lorcana_scrydex_cards (scrydex_id, name, number, expansion_id) values ('TFC-42', 'Elsa', '42', 'TFC');
  `)
})

test.each([
  ['25/102', 'en', ['Muk 25/102', 'Dewgong 25/102', 'Mew 025/90']],
  ['25/10', 'en', ['Dewgong 25/102', 'Mew 025/90', 'Muk 25/102']],
  ['5/102', 'en', []],
  ['25/102', 'jp', ['Mew ex / ミュウex 25/102']],
  ['sv1-25', 'en', ['Seel 25/198', 'Dewgong 25/102', 'Mew 025/90', 'Muk 25/102']],
  ['BASE', 'en', ['Dewgong 25/102']],
  // Without its space, "Hyper Rare" also contains "rr".
  ['rr', 'en', ['Muk 25/102', 'Seel 25/198']],
  ['%', 'en', []],
] as const)('the Pokémon search for "%s" in %s finds %j', async (text, language, found) => {
  const cards = await findPokemonCards(text, signal, language)
  expect(cards.map(({ name, number }) => `${name} ${number}`)).toEqual(found)
})

test.each([
  ['op01 120', ['OP01-120 SEC|1', 'OP01-120_SEC P-SEC|1', 'OP01-120_P1 undefined']],
  ['OP01-120_P1', ['OP01-120_P1 undefined']],
  ['yamato', []],
  ['nami rare', ['OP01-016 undefined']],
  ['op1-0', ['OP01-016 undefined']],
])('the One Piece search for "%s" finds %j', async (text, found) => {
  const cards = await findOnePieceCards(text, signal)
  expect(cards.map(({ code, variantKey }) => `${code} ${variantKey}`)).toEqual(found)
})

test('Gundam cards are found by their code without a hyphen, and by an English name', async () => {
  expect(await searchGundamTiles('gd01001', 60)).toMatchObject([{ card_code: 'GD01-001' }])
  expect(await searchGundamTiles('Messala', 60)).toMatchObject([{ card_code: 'GD02-009' }])
})

test.each([
  ['42/', 1],
  ['42/2', 1],
  ['42/204', 1],
  ['042/204', 1],
  ['42/2 elsa', 0],
  ['42/102', 0],
])('%s finds %i Lorcana card', async (text, count) => {
  expect(await findLorcanaPrints(text, 24)).toHaveLength(count)
})

test.each([
  // Its set has 298 cards.
  ['298', 'OGN-298'],
  ['ogn-1', 'OGN-001'],
])('a search for "%s" finds the Riftbound card %s first', async (text, scrydex_id) => {
  expect(await findRiftboundCards(text, 1)).toMatchObject([{ scrydex_id }])
})

test('Riftbound and Lorcana cards are found by names with commas and brackets', async () => {
  expect(await findRiftboundCards('darius, t', 16)).toMatchObject([
    { scrydex_id: 'OGN-027', domain: ['Fury'], image_small: 'f', image_large: 'f' },
  ])
  expect(await findLorcanaPrints('(of', 24)).toMatchObject([
    { display_title: 'Hades — King (of Olympus)', image_small: 's' },
    { display_title: 'Hades — King (of Olympus) (Cold Foil)', image_small: 'foil' },
  ])
})
