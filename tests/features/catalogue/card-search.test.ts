import { beforeAll, expect, test, vi } from 'vitest'
import { cardWords } from '@/lib/catalogue/cards/card-search'
import { fetchDozadSetCards } from '@/lib/catalogue/one-piece/dozad-sets.server'
import { findPokemonCatalogueCards } from '@/lib/catalogue/pokemon/pokemon-cards.server'
import { findCardsForPriceCheck } from '@/lib/catalogue/price-pages/yuyutei-prices.server'
import { findTradeCards } from '@/lib/collector/trade/search-cards.server'
import { searchEcosystem } from '@/lib/discovery/search/ecosystem-search'
import { findOnePieceCards } from '@/lib/listings/card-picker/one-piece-cards'
import { findPokemonCards } from '@/lib/listings/card-picker/pokemon-cards'
import { backend } from '../member-backend.ts'

vi.mock('@/lib/backend/supabase', () => import('../member-backend.ts'))
const { signal } = new AbortController()

beforeAll(async () => {
  // Twenty other cards mention Pikachu only in their set's name, as they do in a real catalogue.
  await backend.database.exec(`
    create temporary table cards as
    select * from (values
      ('old-58', 'Pikachu', '58', 102, 'old', 'Base'), ('new-25', 'Pikachu', '25', 78, 'new', 'Scarlet & Violet'),
      ('new-1', 'Pikachu ex', '1', 78, 'new', 'Scarlet & Violet'), ('new-2', 'Surfing Pikachu', '2', 78, 'new', 'Scarlet & Violet'),
      ('old-4', 'Poké Ball', '4', 102, 'old', 'Base'), ('old-5', 'Mewtwo-GX', '5', 102, 'old', 'Base'),
      ('old-6', 'Farfetch''d', '6', 102, 'old', 'Base'), ('old-7', 'Umbreon ★', '7', 102, 'old', 'Base'),
      ('gallery-TG05', 'Zekrom & Mew', 'TG05', 30, 'gallery', 'Trainer Gallery')
    ) c (id, name, number, total, set_id, set_name)
    union all select 'mcd-' || n, 'Ditto ' || n, n::text, 20, 'mcd', 'Pikachu Collection' from generate_series(1, 20) n;
    insert into pokemon_sets (set_id, name, release_date, source, language) values
      ('old', 'Base', '1999/01/09', 'demo', 'en'), ('new', 'Scarlet & Violet', '2023-03-31', 'demo', 'en'),
      ('jp-SV-P', 'プロモカード', '2024-01-26', 'demo', 'jp');
    insert into pokemon_cards (card_id, name, number, printed_total, set_id, set_name, source, language)
    select *, 'demo', 'en' from cards;
    insert into pokemon_cards (card_id, name, number, set_id, source, language, search_aliases)
    values ('jp-SV-P-001', 'ピカチュウex', '001', 'jp-SV-P', 'demo', 'jp', '{Pikachu ex}');
    insert into pokemon_scrydex_expansions (expansion_id, release_date) values ('old', '1999-01-09'), ('new', '2023-03-31');
    insert into pokemon_scrydex_cards (scrydex_id, name, number, printed_number, expansion_id, expansion_name)
    select id, name, number, number || '/' || total, set_id, set_name from cards;
    update pokemon_cards set rarity = 'Special Illustration Rare' where card_id = 'new-1';
    update pokemon_scrydex_cards set rarity = 'Special Illustration Rare' where scrydex_id = 'new-1';

    insert into dozad_cards (code, name, set_code)
    select 'OP01-0' || n, 'Monkey.D.Luffy', 'OP-01' from generate_series(10, 39) n
    union all values ('OP05-119', 'Monkey.D.Luffy', 'OP-05'), ('P-001', 'Nami', null);
    update dozad_cards set rarity = 'SEC', type = 'LEADER' where code = 'OP05-119';
    insert into op_yuyutei_prices (card_id, set_code, rarity_section, card_name_jp, source_url) values
      ('OP01-011', 'OP01', 'R', 'ルフィ', ''), ('OP01-039', 'OP01', 'R', 'ルフィ', ''), ('OP05-119', 'OP05', 'SEC', 'ルフィ', '');
  `)
})

const POKEMON_SEARCHES = {
  'the sell picker': async (text: string) =>
    (await findPokemonCards(text, signal, 'en')).map(({ code }) => code),
  'the global search': async (text: string) => (await searchEcosystem(text)).cards.map(({ code }) => code),
  'the card database': async (query: string) =>
    (await findPokemonCatalogueCards({ query, limit: 50 })).cards.map((card) => card.scrydex_id),
  'the trade analyzer': async (query: string) =>
    (await findTradeCards({ game: 'pokemon', query, limit: 12 })).map((card) => card.card_id),
}

test.each(Object.entries(POKEMON_SEARCHES))('%s finds a card as people write it', async (_, find) => {
  // Exact names come first, English cards before Japanese ones, newer cards before older ones, and cards where
  // only the set matches come last.
  expect((await find('pikachu')).slice(0, 4)).toEqual(['new-25', 'old-58', 'new-1', 'new-2'])
  const first = async (text: string) => (await find(text))[0]
  const queries = {
    'Poke Ball': 'old-4',
    pokeball: 'old-4',
    'Mewtwo GX': 'old-5',
    'Farfetch’d': 'old-6',
    'umbreon  gold star': 'old-7',
    'mew and zekrom': 'gallery-TG05',
    'TG05/TG30': 'gallery-TG05',
    '025/078': 'new-25',
    'poke ball 04/102': 'old-4',
    'poke ball 004/102': 'old-4',
    'Pikachu 58/102': 'old-58',
    'pikachu base set': 'old-58',
    'pikachu ex sar': 'new-1',
    // Numbers that are still being typed.
    '025/0': 'new-25',
    'poke ball 04/': 'old-4',
    'poke ball 04/1': 'old-4',
    'Pikachu 58/1': 'old-58',
    'TG05/T': 'gallery-TG05',
  }
  const found = await Promise.all(Object.keys(queries).map(async (text) => [text, await first(text)]))
  expect(Object.fromEntries(found)).toEqual(queries)
})

test.each([
  ['Japanese Pikachu', 'jp-SV-P-001'],
  ['pikachu jap', 'jp-SV-P-001'],
  ['pikachu 001/SV-P', 'jp-SV-P-001'],
  // The catalogue has only its English print.
  ["Farfetch'd jpn", 'old-6'],
])('the global search for "%s" finds only %s', async (text, card) => {
  expect(await POKEMON_SEARCHES['the global search'](text)).toEqual([card])
})

const ONE_PIECE_SEARCHES = {
  'the sell picker': async (text: string) => (await findOnePieceCards(text, signal)).map(({ code }) => code),
  'the global search': POKEMON_SEARCHES['the global search'],
  'the trade analyzer': async (query: string) =>
    (await findTradeCards({ game: 'one_piece', query, limit: 12 })).map((card) => card.card_id),
  'the price check': async (text: string) => (await findCardsForPriceCheck(text, 20)).map(({ code }) => code),
}

test.each(Object.entries(ONE_PIECE_SEARCHES))(
  '%s finds a One Piece card by name, code, rarity and type',
  async (_, find) => {
    for (const text of [
      'Monkey D. Luffy',
      'OP05 119',
      'op05119',
      'OP05–119',
      'luffy op05',
      'luffy sec',
      'Luffy secret rare',
      'Luffy leader',
    ]) {
      expect([text, (await find(text))[0]]).toEqual([text, 'OP05-119'])
    }
  },
)

test('the price check chooses among the priced cards', async () => {
  const cards = await findCardsForPriceCheck('Luffy', 2)
  expect(cards.map(({ code }) => code)).toEqual(['OP05-119', 'OP01-011'])
})

test('in a Japanese set, the English name on a tile finds it', async () => {
  const { cards, total } = await fetchDozadSetCards({
    set_code: 'OP01',
    query: 'd luffy',
    limit: 1,
    offset: 1,
  })
  expect([cards.map((card) => card.card_id), total]).toEqual([['OP01-039'], 2])
})

test('pages and the database split a text into the same words', async () => {
  const texts = [
    'Farfetch’d & Mr. Mime',
    'Ｐｏｋé-Ball ♀',
    'モンキー・D・ルフィ',
    'Unown [?] 4/102',
    ' _%\\ ',
    'Ñandú ◇ δ',
    'LF Zoro 🙏❤️',
  ]
  const { rows } = await backend.database.query<{ words: string }>(
    'select private.card_words(text) as words from jsonb_array_elements_text($1) with ordinality t (text, place) order by place',
    [texts],
  )
  expect(rows.map(({ words }) => words)).toEqual(texts.map(cardWords))
})
