import { afterAll, expect, test, vi } from 'vitest'
import { readCardCode } from '@/lib/catalogue/cards/card-code'
import { findCard } from '@/lib/catalogue/cards/find-card'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
vi.stubEnv('VITE_SUPABASE_URL', market.url)
vi.stubEnv('VITE_SUPABASE_PUBLISHABLE_KEY', market.publishableKey)
afterAll(() => market.stop())

await market.database.exec(`
  insert into pokemon_sets (set_id, name, series, printed_total, total, source, language) values
    ('base1', 'Base', 'Base', 102, 102, 'test', 'en'), ('base4', 'Base Set 2', 'Base', 130, 130, 'test', 'en'),
    ('bwp', 'BW Black Star Promos', 'Black & White', 101, 101, 'test', 'en'),
    ('sv3pt5', '151', 'Scarlet & Violet', 165, 207, 'test', 'en'), ('jp-SV2a', 'ポケモンカード151', null, 165, 210, 'test', 'jp');
  insert into pokemon_cards (card_id, name, set_id, set_name, number, printed_total, source, language, search_aliases) values
    ('base1-4', 'Charizard', 'base1', 'Base', '4', 102, 'test', 'en', '{}'),
    ('base1-2', 'Blastoise', 'base1', 'Base', '2', 102, 'test', 'en', '{}'),
    ('base1-20', 'Electabuzz', 'base1', 'Base', '20', 102, 'test', 'en', '{}'),
    ('base4-4', 'Charizard', 'base4', 'Base Set 2', '4', 130, 'test', 'en', '{}'),
    ('bwp-BW94', 'Black Kyurem', 'bwp', 'BW Black Star Promos', 'BW94', 101, 'test', 'en', '{}'),
    ('cel25-4', 'Palkia', 'cel25', 'Celebrations', '4', 25, 'test', 'en', '{}'),
    ('cel25c-4_A', 'Charizard', 'cel25c', 'Celebrations: Classic Collection', '4', 25, 'test', 'en', '{}'),
    ('sv3pt5-205', 'Mew ex', 'sv3pt5', '151', '205', 165, 'test', 'en', '{}'),
    ('sv10-28', 'Arcanine', 'sv10', 'Destined Rivals', '28', 182, 'test', 'en', '{}'),
    ('sv4-56', 'Iron Bundle', 'sv4', 'Paradox Rift', '56', 182, 'test', 'en', '{}'),
    ('sv5-153', 'Master Ball', 'sv5', 'Temporal Forces', '153', 162, 'test', 'en', '{}'),
    ('sv8pt5-60', 'Umbreon ex', 'sv8pt5', 'Prismatic Evolutions', '60', 131, 'test', 'en', '{}'),
    ('swsh7-215', 'Umbreon VMAX', 'swsh7', 'Evolving Skies', '215', 203, 'test', 'en', '{}'),
    ('jp-SV2a-205', 'ミュウex', 'jp-SV2a', 'ポケモンカード151', '205', 165, 'test', 'jp', '{Mew ex}');
  insert into lorcana_scrydex_expansions (expansion_id, name, code, printed_total, total)
    values ('TFC', 'The First Chapter', 'TFC', 204, 216);
  insert into lorcana_scrydex_cards (scrydex_id, name, version, number, expansion_id, expansion_name, expansion_code, language_code)
    values ('TFC-42', 'Elsa', 'Spirit of Winter', '42', 'TFC', 'The First Chapter', 'TFC', 'EN');
  insert into riftbound_scrydex_expansions (expansion_id, name, code, printed_total, total)
    values ('OGN', 'Origins', 'OGN', 298, 320);
  insert into riftbound_scrydex_cards
    (scrydex_id, name, number, printed_number, expansion_id, expansion_name, expansion_code, language_code, variants) values
    ('OGN-066', 'Ahri, Alluring', '066', '066/298', 'OGN', 'Origins', 'OGN', 'EN', '[{"name": "Normal"}, {"name": "Foil"}]'),
    ('OGN-299', 'Ahri, Alluring', '299', '299/298', 'OGN', 'Origins', 'OGN', 'EN', '[{"name": "Foil"}]');
  insert into op_yuyutei_sets (set_code, set_name, yuyutei_url) values ('OP01', 'Romance Dawn', 'https://shop.test/op01');
`)

// The game, the set, the number and the title as somebody wrote them; then the card and, after a slash, its print.
test.each([
  ['one_piece', 'OP-01', 'OP01-016', 'Nami', 'OP01-016/'],
  ['one_piece', 'OP01', '016', 'Nami', 'OP01-016/'],
  ['one_piece', '[OP-01] Romance Dawn', '16', 'Nami', 'OP01-016/'],
  ['one_piece', 'romance dawn', '016', 'Nami', 'OP01-016/'],
  ['one_piece', '', '', 'Nami op-01 016', 'OP01-016/'],
  ['one_piece', 'OP-01', 'OP01-016_P1', 'Nami', 'OP01-016/parallel'],
  ['one_piece', 'OP01', 'OP01-016', 'Nami OP01-016_P-SR_2', 'OP01-016/parallel 2'],
  ['one_piece', 'OP-01', 'OP01-016', 'Nami SR · Parallel #2', 'OP01-016/parallel 2'],
  ['one_piece', 'OP-01', 'OP01-016_SR_2', 'Nami SR #2', 'OP01-016/2'],
  ['one_piece', 'Romance Dawn', 'OP01-120', 'Shanks (Manga Art)', 'OP01-120/manga'],
  ['one_piece', 'OP07', 'OP07-051', 'Boa Hancock, Treasure Rare', 'OP07-051/treasure'],
  ['one_piece', 'OP07', 'OP07-051', 'Boa Hancock, promo', 'OP07-051/promo'],
  ['one_piece', 'OP07', 'OP07-051', 'Boa Hancock, serialized 7/100', 'OP07-051/serialized'],
  ['one_piece', '', '', 'Yamato OP01-121 AA', 'OP01-121/parallel'],
  ['one_piece', '', '', 'Yamato OP01-121 alt. art', 'OP01-121/parallel'],
  ['one_piece', '', '', 'Yamato OP01-121 para', 'OP01-121/parallel'],
  ['one_piece', '', '', 'Yamato OP01-121 para sa deck', 'OP01-121/'],
  ['one_piece', '', '', 'Nami OP01-016 Wanted Poster', 'OP01-016/wanted poster'],
  ['one_piece', '', '', 'Nami OP01-016 #4 of 4, One Piece #16', 'OP01-016/'],
  ['one_piece', '', '', 'Nami OP01-016, promo price P-500', 'OP01-016/'],
  ['one_piece', 'OP01', 'OP01-016', 'Nami (Starter Deck) OP01-016__starterDeck', 'OP01-016/starter deck'],
  ['one_piece', '', '', 'Luffy OP05119', 'OP05-119/'],
  ['one_piece', '', '', 'Luffy OP05 - 119', 'OP05-119/'],
  ['one_piece', '', '', 'Luffy OP05 1x NM', 'null/'],
  ['one_piece', '', '', 'Luffy OP05 - 4 left, 500 pesos', 'null/'],
  ['one_piece', '', '', 'Luffy OP05 9/10', 'null/'],
  ['one_piece', '', '', 'Luffy OP05 500', 'null/'],
  ['one_piece', '', '', 'Shanks OP09 3rd Anniversary', 'null/'],
  ['one_piece', '', '', 'OP01-016 Nami x2, OP01-025 Zoro x4', 'null/'],
  ['one_piece', 'OP01', 'OP01-016', 'Nami OP01-016 playset', 'null/'],
  ['one_piece', 'P', 'P-001', 'Luffy, promo', 'P-001/'],
  ['one_piece', 'P', '1', 'Luffy', 'P-001/'],
  ['one_piece', '', '', 'Nami P 500', 'null/'],
  ['gundam', 'ST01', 'ST01-001', 'Gundam LR+', 'ST01-001/parallel'],
  ['pokemon', 'Base Set (1999)', '4', 'Charizard', 'base1-4/'],
  ['pokemon', 'base1', '004', 'Charizard', 'base1-4/'],
  ['pokemon', 'Base Set 1st Edition', '4/102', 'Charizard', 'base1-4/first edition'],
  ['pokemon', '', '4/102', 'Charizard, signed', 'base1-4/signed'],
  ['pokemon', '', '', '1ED Charizard 4/102 Mitsuhiro Arita auto', 'base1-4/first edition signed'],
  ['pokemon', '', '', 'Miscut Charizard 4/102, 60/40 centering', 'base1-4/misprint'],
  ['pokemon', '', '', 'Arcanine 28/182 rev. holo', 'sv10-28/reverse'],
  ['pokemon', '', '', 'Arcanine 28/182 RH', 'sv10-28/reverse'],
  ['pokemon', '', '', 'Arcanine 28/182, not a reverse holo, hindi po proxy', 'sv10-28/'],
  ['pokemon', '', '', 'Charizard 4/102 HP 120/120, auto-approve, typo error', 'base1-4/'],
  ['pokemon', '', '', 'Charizard 4/102, reserved until 12/27, condition 99/100', 'base1-4/'],
  ['pokemon', 'Base', '4/102', 'Charizard 4/102, open for bundle', 'base1-4/'],
  ['pokemon', '', '', 'Umbreon ex 60/131 master ball pattern', 'sv8pt5-60/master ball'],
  ['pokemon', '', '', 'Master Ball 153/162', 'sv5-153/'],
  ['pokemon', '', '', 'Iron Bundle 56/182', 'sv4-56/'],
  ['pokemon', '', '', 'Moonbreon 215/203', 'swsh7-215/'],
  ['pokemon', '', '', 'Charizard PSA 10 candidate base1-4', 'base1-4/'],
  ['pokemon slabs', '', '', 'Charizard PSA 8 base1-4', 'base1-4/psa 8'],
  ['pokemon slabs', '', '', 'Charizard 4/102 BGS Black Label', 'base1-4/bgs 10 black label'],
  ['pokemon slabs', '', '', 'Charizard 4/102 PSA Excellent 5', 'base1-4/psa 5'],
  ['pokemon slabs', '', '', 'First edition Charizard 4/102, graded', 'base1-4/first edition graded'],
  ['pokemon', '', '', 'Take all: Charizard 4/102, Blastoise 2/102', 'null/'],
  ['pokemon', 'Base', '4/102', 'Charizard orica', 'null/'],
  ['pokemon', '', '', 'Charizard 4/102', 'base1-4/'],
  ['pokemon', 'Base Set 2', '4', 'Charizard', 'base4-4/'],
  ['pokemon', 'Celebrations', '4/102', 'Charizard', 'cel25c-4_A/'],
  ['pokemon', 'Celebrations', '4', 'Charizard', 'cel25c-4_A/'],
  ['pokemon', 'BS: Base', '4', 'Charizard', 'base1-4/'],
  ['pokemon', '', '4', 'Charizard', 'null/'],
  ['pokemon', '', '4', 'Charizard 4/102', 'base1-4/'],
  ['pokemon', '', '#4', 'Charizard Base Set 2, non-reverse', 'base4-4/'],
  ['pokemon', '', 'Rare', 'Electabuzz', 'null/'],
  ['pokemon', '', '', 'Electabuzz base1-20 20/102', 'base1-20/'],
  ['pokemon', 'Black Star Promos', '94', 'Black Kyurem', 'bwp-BW94/'],
  ['pokemon', '151', '205/165', 'Mew ex', 'sv3pt5-205/'],
  ['pokemon', 'SV 151', '205', 'Mew ex', 'sv3pt5-205/'],
  ['pokemon', 'SV Base Set', '4', 'Floragato', 'svbaseset-4/'],
  ['pokemon in japanese', 'Pokémon Card 151', '205/165', 'Mew ex', 'jp-SV2a-205/'],
  ['pokemon in japanese', 'SV 151', '205', 'Mew ex', 'jp-SV2a-205/'],
  ['lorcana', 'The First Chapter', '42/204', 'Elsa, cold foil', 'TFC-42/foil'],
  ['riftbound', 'Origins', '66', 'Ahri, Alluring', 'OGN-066/'],
  ['riftbound', '', '', 'Ahri 066/298 foil', 'OGN-066/foil'],
  ['riftbound', '', '', 'Ahri 299/298 foil', 'OGN-299/'],
  ['mtg', 'Prophecy', '045', 'Rhystic Study, non-foil', 'prophecy-45/'],
  ['weiss_schwarz', 'Frieren', 'SFN/S108-067SP', 'Frieren', 'sfns108-67sp/'],
  ['union_arena', 'Hunter x Hunter', 'UE01BT/HTR-1-040', 'Killua', 'ue01bthtr1-40/'],
  ['', 'OP01', '016', '', 'OP01-016/'],
  ['', 'Base', '4', 'Charizard', 'base1-4/'],
  ['', 'ポケモンカード151', '205/165', 'ミュウex', 'jp-SV2a-205/'],
  ['pokemon in japanese', '黒炎の支配者', '205', 'Mew ex', 'null/'],
])('%s: %s, %s, %s is %s', async (named, set_name, card_number, title, expected) => {
  const [, game, category, language] = /^(\w*)(?: (slabs))?(?: in (\w+))?$/.exec(named)!
  const facts = { game, category, language, set_name, card_number, title }
  const { card_id, print } = await findCard(facts)
  expect(`${card_id}/${print}`).toBe(expected)
})

test('pages and database read the same printed codes', async () => {
  const texts = [
    'OP01-016',
    'op-01 016_p1',
    'Nami PRB2-1',
    'P-001',
    'P 045',
    'OP01-1234',
    'MP-45',
    'OP01-12345',
    'sv10-182',
    '4/102',
    'HTR01-040',
    'ST 3 9',
    'op05119',
    'OP05 - 119',
    'OP05 2 pcs',
    'OP05 - 4 left',
    'OP05 9/10',
    'OP05 500',
    'OP05 100% legit',
    'OP05 119 x 2',
    'OP05 60 C',
    'OP1119',
    'ST 15000',
  ]
  const rows = await market.asOwner<{ code: string }>(
    'select private.card_code(text) as code from jsonb_array_elements_text($1) with ordinality t (text, place) order by place',
    [JSON.stringify(texts)],
  )
  expect(texts.map(readCardCode)).toEqual(rows.map(({ code }) => code))
})

test('an import names what was listed and sold before the catalogue knew it', async () => {
  const squirtle = { title: 'Squirtle', set_name: 'Base Set', card_number: '63/102' }
  const slab = {
    category: 'slabs',
    grading_company: 'PSA',
    grade: '10',
    market_reference_variant_key: 'firstEdition',
  }
  const foil = {
    game: 'riftbound',
    title: 'Jinx 301/298',
    set_name: 'Origins',
    card_number: '301/298',
    foil_type: 'foil',
  }
  const reverse = { ...squirtle, market_reference_variant_key: 'reverseHolofoil' }
  for (const columns of [squirtle, { ...squirtle, ...slab }, foil, reverse]) {
    const id = await market.makeListing(columns)
    await market.asOwner(
      `insert into verified_sales (listing_id, title, game, category, set_name, card_number, card_id, print, final_price, transaction_type)
       select id, title, game, category, set_name, card_number, card_id, print, 1, 'meetup' from listings where id = $1`,
      [id],
    )
  }
  // What the seller corrects later was sold as it had been.
  await market.asOwner(
    `update listings set market_reference_variant_key = null where market_reference_variant_key = 'reverseHolofoil'`,
  )
  const read = async (table: string) => {
    const rows = await market.asOwner<{ card: string }>(
      `select concat_ws('/', card_id, print) as card from ${table} where title ~ 'Squirtle|Jinx' order by 1`,
    )
    return rows.map(({ card }) => card)
  }

  await market.database.exec(`
    insert into pokemon_cards (card_id, name, set_id, set_name, number, printed_total, source, language)
      values ('base1-63', 'Squirtle', 'base1', 'Base', '63', 102, 'test', 'en');
    insert into riftbound_scrydex_cards (scrydex_id, name, number, printed_number, expansion_id, expansion_name, language_code, variants)
      values ('OGN-301', 'Jinx', '301', '301/298', 'OGN', 'Origins', 'EN', '[{"name": "Foil"}]')`)
  for (const _game of ['pokemon', 'riftbound'])
    for (const _table of ['verified_sales', 'listings'])
      await market.serviceClient.rpc('name_cards_again', { _game, _table }).throwOnError()
  const slabs = 'base1-63/first edition psa 10'
  expect(await read('listings')).toEqual(['OGN-301/', 'base1-63/', 'base1-63/', slabs])
  expect(await read('verified_sales')).toEqual(['OGN-301/', 'base1-63/', slabs, 'base1-63/reverse'])
})
