import { QueryClient } from '@tanstack/react-query'
import { afterAll, expect, test, vi } from 'vitest'
import {
  type CardMatch,
  matchGameSlug,
  matchMarketSlug,
  matchPokemonCard,
} from '@/lib/catalogue/card-hub/card-match'
import { hubListingsSearch } from '@/lib/catalogue/card-hub/card-name'
import { cardEcosystemMarketQueries, marketHubQueries } from '@/lib/catalogue/card-hub/hub-queries'
import {
  fetchAuctions,
  fetchLfPosts,
  fetchListings,
  fetchRelatedCards,
  fetchSales,
} from '@/lib/catalogue/card-hub/hub-reads'
import { fetchPokemonCard, matchTokensOf } from '@/lib/catalogue/card-hub/pokemon-hub-queries'
import { readGameSlug, readMarketSlug } from '@/lib/catalogue/cards/slug-card'
import { ECO_DECK_LIMIT, loadCardFamily, loadPublicDecks } from '@/lib/catalogue/ecosystem/ecosystem.server'
import { findCardLinks } from '@/lib/listings/page/card-links'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
vi.stubEnv('VITE_SUPABASE_URL', market.url)
vi.stubEnv('VITE_SUPABASE_PUBLISHABLE_KEY', market.publishableKey)
afterAll(() => market.stop())

const offer = (game: string, title: string, set_name: string, card_number: string) => ({
  game,
  title,
  set_name,
  card_number,
})

const ZORO = offer('one_piece', 'Roronoa Zoro OP01-001 L', 'OP-01', 'OP01-001')
const PARALLEL = offer('one_piece', 'Roronoa Zoro OP01-001_L L · Parallel', 'OP-01', 'OP01-001_L')
const BY_HAND = offer('one_piece', 'Zoro leader', 'Romance Dawn', 'OP01-001')
const SMOKER = offer('one_piece', 'Smoker OP10-001 L', 'OP-10', 'OP10-001')
const PROMO = offer('one_piece', 'Monkey.D.Luffy P-001 P', 'P', 'P-001')
const NAMI = offer('one_piece', 'Nami OP01-016 R', 'OP-01', 'OP01-016')
const GUNDAM = offer('gundam', 'Gundam GD01-001 LR', 'GD01', 'GD01-001')
const CHARIZARD = offer('pokemon', 'Charizard base1-4 4/102 Rare Holo', 'Base', '4/102')
const REPRINT = offer('pokemon', 'Charizard base4-4 4/130 Rare Holo', 'Base Set 2', '4/130')
const CHARMELEON = offer('pokemon', 'Charmeleon base1-24 24/102', 'Base', '24/102')
const MEW = offer('pokemon', 'Mew ex sv3pt5-151 151/165 Double Rare', '151', '151/165')
const UMBREON = offer('pokemon', 'Umbreon V', 'Evolving Skies', '4/203')
const LUFFY = offer('one_piece', 'Monkey.D.Luffy ST01-001 L', 'ST-01', 'ST01-001')
const UNIT = offer('gundam', 'Gundam ST01-001 LR', 'Heroic Beginnings', 'ST01-001')
const GUNTANK = offer('gundam', 'Guntank ST01-004 C', 'ST01', 'ST01-004')
const HO_OH = offer('pokemon', 'Ho-Oh neo3-7 7/64 Rare Holo', 'Neo Revelation', '7/64')
// Cards with different numbers may share a title, and the name of a set may be a single word.
const MEW_ART = offer('pokemon', 'Mew ex', '151', '205/165')
const MEW_GOLD = offer('pokemon', 'Mew ex', '151', '193/165')
const STUDY = offer('mtg', 'Rhystic Study', 'Prophecy', '45')
const LIZARDON = offer('pokemon', 'リザードンex 134/108', '黒炎の支配者', '134/108')
const AHRI = offer('riftbound', 'Ahri, Alluring OGN-066a 066a/298', 'Origins', '066a/298')
const OFFERS = [
  ZORO,
  PARALLEL,
  BY_HAND,
  SMOKER,
  PROMO,
  NAMI,
  GUNDAM,
  CHARIZARD,
  REPRINT,
  CHARMELEON,
  MEW,
  UMBREON,
  LUFFY,
  UNIT,
  GUNTANK,
  HO_OH,
  AHRI,
  MEW_ART,
  MEW_GOLD,
  STUDY,
  LIZARDON,
]

await market.database.exec(`
  insert into pokemon_cards (card_id, name, set_id, set_name, number, printed_total, source, language) values
    ('base1-4', 'Charizard', 'base1', 'Base', '4', 102, 'test', 'en'),
    ('base1-2', 'Blastoise', 'base1', 'Base', '2', 102, 'test', 'en'),
    ('base4-4', 'Charizard', 'base4', 'Base Set 2', '4', 130, 'test', 'en'),
    ('sv3pt5-151', 'Mew ex', 'sv3pt5', '151', '151', 165, 'test', 'en'),
    ('sv3pt5-60', 'Eevee', 'sv3pt5', '151', '60', 165, 'test', 'en'),
    ('neo3-7', 'Ho-Oh', 'neo3', 'Neo Revelation', '7', 64, 'test', 'en');
`)
for (const [place, listing] of OFFERS.entries()) await market.makeListing({ ...listing, price: place + 1 })
await market.makeListing({ ...ZORO, status: 'pending' })
await market.makeListing({ ...ZORO, seller_id: market.other })
// Each card also has a sale, an auction and an LF post; Zoro has them from a shadow-banned member, too.
await market.database.exec(`
  set session_replication_role = replica;
  update profiles set shadow_banned = true where id = '${market.other}';
  insert into verified_sales (title, game, category, set_name, card_number, card_id, print, final_price, transaction_type, buyer_confirmed, verified_at)
  select title, game, category, set_name, card_number, card_id, print, price, 'meetup', price < 1000, now() - price * interval '1 hour' from listings;
  insert into auctions (seller_id, title, game, category, card_id, condition, language, starting_bid, ends_at, status)
  select seller_id, title, game, category, find_card(game, 'english', null, null, title), condition, 'english', 1, now() + price * interval '1 hour',
    case status when 'approved' then 'active' else 'ended' end from listings;
  insert into lf_posts (user_id, title, game, category, created_at, status)
  select seller_id, title, game, 'single', now() - price * interval '1 hour',
    case status when 'approved' then 'open' else 'found' end from listings;
  insert into dozad_cards (code, name) values ('OP01-001', 'Zoro'), ('OP01-001_P1', 'Zoro'), ('OP01-0010', 'Other');
  reset session_replication_role;
`)

const titlesOf = (rows: { title: string }[]) => rows.map(({ title }) => title)
const gameHub = (game: string, slug: string) => matchGameSlug(game, readGameSlug(game, slug))
const marketHub = (slug: string) => matchMarketSlug(readMarketSlug(slug))
const charizard = matchPokemonCard('base1-4', ['charizard'])

function hubOf(listing: typeof ZORO) {
  const { game, slug } = findCardLinks(listing)!.card
  return gameHub(game, slug)
}

const ALL_ZOROS = [ZORO, PARALLEL, BY_HAND]

test.each<[string, CardMatch | Promise<CardMatch>, (typeof ZORO)[]]>([
  ['the link of a picked card', hubOf(ZORO), ALL_ZOROS],
  ['the link of one whose set was typed', hubOf(BY_HAND), ALL_ZOROS],
  ['the link of a promo', hubOf(PROMO), [PROMO]],
  ['the link of a Gundam card', hubOf(GUNDAM), [GUNDAM]],
  ['the link of a picked Pokémon', hubOf(CHARIZARD), [CHARIZARD]],
  ['the link of one whose set is a number', hubOf(MEW), [MEW]],
  ['the link of a typed Pokémon', hubOf(UMBREON), [UMBREON]],
  ['an unpadded number', gameHub('one_piece', 'op01-16'), [NAMI]],
  ['a name', gameHub('one-piece', 'roronoa-zoro'), [ZORO, PARALLEL]],
  ['a name and a set', gameHub('one-piece', 'op10-smoker'), [SMOKER]],
  ['a name in another set', marketHub('op10-zoro'), []],
  ['a name and a grade', marketHub('smoker-psa10'), [SMOKER]],
  ['a set', marketHub('op10'), [SMOKER]],
  ['nothing to go by', gameHub('one-piece', 'a'), []],
  ['a card key', marketHub('op01-001'), ALL_ZOROS],
  ['a card key with its set', marketHub('op-01-op01-001'), ALL_ZOROS],
  ["a key with its set's name", marketHub('romance%20dawn-op01-016'), [NAMI]],
  ['a key whose set ends in a digit', marketHub('base set 2-4-130'), [REPRINT]],
  ['a key whose set is a number', marketHub('151-151-165'), [MEW]],
  ['a key whose set is one word', marketHub('prophecy-45'), [STUDY]],
  ['a printed number', marketHub('charizard-4-102'), [CHARIZARD]],
  ['a related tile', marketHub('base-set-2-charizard-base4-4-4-130-rare-holo'), [REPRINT]],
  ['a related tile whose title two cards have', marketHub('151-mew-ex'), [MEW_ART, MEW_GOLD]],
  ['a number with a letter', marketHub('origins-066a-298'), [AHRI]],
  ['a single digit', marketHub('4'), []],
  ['a name that is also a whole title', marketHub('umbreon-v'), [UMBREON]],
  ['a catalogue card', charizard, [CHARIZARD]],
  ['one with an odd id', matchPokemonCard('%,"*)', []), []],
])('%s finds its listings and sales, and no other card', async (_, matching, expected) => {
  const match = await matching
  expect(titlesOf(await fetchListings(match, { limit: 12, first: 'cheapest' }))).toEqual(titlesOf(expected))
  expect(titlesOf(await fetchSales(match, 40))).toEqual(titlesOf(expected))
})

/** Each inner list is one card, with the sets and numbers that the sell wizard stores for it. */
test('every listing is on the hub that its own link opens, beside the same card and no other', async () => {
  const cards: [game: string, title: string, set: string, number: string][][] = [
    [['weiss_schwarz', 'Signed Frieren (SP)', "Frieren: Beyond Journey's End", 'SFN/S108-067SP']],
    [['union_arena', 'Killua Zoldyck (3 Star)', 'Hunter x Hunter', 'HTR-1-040']],
    [['union_arena', 'Killua Zoldyck', 'Hunter x Hunter', 'HTR-2-040']],
    [['others', 'Dark Magician', 'Duelist Kingdom', 'LDK2-ENK01']],
    [
      ['pokemon', 'Dragonite', 'Fossil', '4/62'],
      ['pokemon', 'Dragonite (Holo)', 'FOSSIL', '004/062'],
    ],
    [['pokemon', 'Dragonite', 'Fossil 2', '4/62']],
    [['pokemon', 'ピカチュウ', 'Pokémon Card 151', '025/165']],
    [['pokemon', 'Gyarados TG04/TG30', 'Lost Skies', 'TG04/TG30']],
    [['pokemon', 'Weedle', 'Lost Skies', '4/196']],
    [['pokemon', 'Eevee', 'SV3', '60']],
    [
      ['pokemon', 'Eevee sv3pt5-60 60/165 Common', '151', '60/165'],
      ['pokemon', 'Eevee sv3pt5-60 60 Common', 'sv3pt5', '60'],
    ],
    [['pokemon', 'Flareon swsh9tg-TG01 TG01/30 Rare', 'Stars', 'TG01/30']],
    [
      ['one_piece', 'Sanji OP06-119', 'OP06-119', 'OP06-119'],
      ['one_piece', 'Sanji', 'OP-06', '#119'],
    ],
    [['one_piece', 'Usopp', 'Wings of the Captain', '7']],
  ]
  const rows = cards.flat().map((card) => offer(...card))
  for (const row of rows) await market.makeListing(row)
  for (const card of cards) {
    const expected = card.map((row) => offer(...row).title).sort()
    for (const row of card) {
      const found = await fetchListings(await hubOf(offer(...row)), { limit: 12, first: 'cheapest' })
      expect(titlesOf(found).sort(), row.join(' ')).toEqual(expected)
    }
  }
  expect(
    titlesOf(await fetchListings(await gameHub('pokemon', 'sv3-60-eevee'), { limit: 1, first: 'cheapest' })),
  ).toEqual(['Eevee'])
})

test('cards 188 and 188a with the same name share a URL, and both are on its page', async () => {
  const charms = ['188/236', '188a/236'].map((number) => offer('pokemon', 'Cherish Ball', 'Minds', number))
  for (const [place, charm] of charms.entries()) await market.makeListing({ ...charm, price: place + 1 })
  for (const charm of charms) {
    const found = await fetchListings(await hubOf(charm), { limit: 12, first: 'cheapest' })
    expect(found.map(({ card_id }) => card_id)).toEqual(['minds-188', 'minds-188a'])
  }
})

test.each([
  ['a code', marketHub('op01-001'), [ZORO, PARALLEL], [ZORO, PARALLEL]],
  ['a code and a name', marketHub('op01-001-zoro'), [ZORO, PARALLEL], ALL_ZOROS],
  ['a key whose words are no name', marketHub('rare holo-op01-016'), [NAMI], [NAMI]],
  ['a promo', marketHub('p-001'), [PROMO], [PROMO]],
  ['a printed number', marketHub('4-102'), [CHARIZARD], []],
  ['a key that no catalogue knows', marketHub('黒炎の支配者-134-108'), [LIZARDON], []],
  ['a catalogue card', charizard, [CHARIZARD], [CHARIZARD, REPRINT]],
])('%s finds open auctions and posts', async (_, matching, auctions, posts) => {
  const match = await matching
  expect(titlesOf(await fetchAuctions(match))).toEqual(titlesOf(auctions))
  expect(titlesOf(await fetchLfPosts(match))).toEqual(titlesOf(posts))
})

test.each([
  ['st01-001', LUFFY],
  ['st01-gundam-st01-001-lr', UNIT],
  ['heroic beginnings-st01-001', UNIT],
  ['st01-004', GUNTANK],
])('%s, a code of two games, shows one card in all its lists', async (slug, { title }) => {
  const client = new QueryClient()
  const { listings, auctions, lfPosts, sales } = marketHubQueries(slug)
  const lists = await Promise.all([
    client.fetchQuery(listings),
    client.fetchQuery(auctions),
    client.fetchQuery(sales),
  ])
  expect(lists.map(titlesOf)).toEqual([[title], [title], [title]])
  expect(new Set((await client.fetchQuery(lfPosts)).map(({ game }) => game)).size).toBe(1)
})

test.each([
  ['one-piece', LUFFY],
  ['gundam', UNIT],
])('the %s page of ST01-001 shows its own card', async (game, { title }) => {
  const client = new QueryClient()
  const { listings, sales } = cardEcosystemMarketQueries(game, 'st01-001')
  expect(titlesOf(await client.fetchQuery(listings))).toEqual([title])
  expect(titlesOf(await client.fetchQuery(sales))).toEqual([title])
})

test("the link to a card's listings finds others with its name if there are none", () => {
  const find = (ids: string[]) =>
    hubListingsSearch(
      'one_piece',
      readGameSlug('one-piece', 'st01-007-nami'),
      ids.map((card_id) => ({ card_id })),
    ).q
  expect([find(['ST01-007']), find([])]).toEqual(['ST01-007', 'Nami'])
})

test('a slab is on the page of its picked card, and a lot that names the card is not', async () => {
  const slab = { category: 'slabs', grading_company: 'PSA', grade: '10' }
  await market.makeListing({ ...slab, game: 'one_piece', title: 'Shanks PSA 10', picked_card: 'OP09-004_SR' })
  await market.makeListing({ ...slab, game: 'pokemon', title: 'Blastoise', picked_card: 'base1-2' })
  await market.makeListing({ game: 'one_piece', title: 'Lot with OP09-004' })
  const find = async (match: CardMatch | Promise<CardMatch>) =>
    titlesOf(await fetchListings(await match, { limit: 12, first: 'newest' }))

  expect(await find(marketHub('op09-004'))).toEqual(['Shanks PSA 10'])
  for (const match of [
    marketHub('base-blastoise-base1-2-2-102'),
    matchPokemonCard('base1-2', ['blastoise']),
  ]) {
    expect(await find(match)).toEqual(['Blastoise'])
  }
})

test.each(['running_auctions', 'open_lf_posts'])(
  '%s shows a shadow-banned member only to themselves',
  async (view) => {
    const count = async (user: string | null) => (await market.as(user, `select id from ${view}`)).rows.length
    expect([await count(null), await count(market.buyer), await count(market.other)]).toEqual([
      OFFERS.length,
      OFFERS.length,
      OFFERS.length + 1,
    ])
  },
)

test('related cards leave out every printing of the card itself', async () => {
  expect(titlesOf(await fetchRelatedCards('one_piece', 'OP-01', await marketHub('op01-001')))).toEqual([
    NAMI.title,
  ])
})

test.each([
  ['BASE1-4', 'base1-4'],
  ['base1_4', undefined],
  ['base%', undefined],
  ['base*', undefined],
  ['base1', undefined],
])('the Pokémon id %s is the card %s', async (id, found) => {
  expect((await fetchPokemonCard(id))?.card_id).toBe(found)
})

test.each([
  ['Mr. Mime', 'en', ['mime']],
  ['Pokémon Catcher', 'en', ['catcher']],
  ['ピカチュウex', 'jp', ['pikachu']],
  ['ふしぎなアメ', 'jp', []],
])('the card %s is found in titles by its English words', (name, language, words) => {
  expect(matchTokensOf({ name, language, search_aliases: [] })).toEqual(words)
})

test('the printings of a card are found by a code in lower case, but not by a wildcard', async () => {
  expect((await loadCardFamily('op01-001_p1')).variants.map(({ code }) => code)).toEqual([
    'OP01-001',
    'OP01-001_P1',
  ])
  expect((await loadCardFamily('OP01-00_')).variants).toEqual([])
})

test('the ecosystem contains the newest public decks, even malformed ones, but no owners', async () => {
  await market.database.exec(`
    insert into saved_decks (user_id, deck_name, leader_code, deck_json, visibility, updated_at)
    select '${market.seller}', 'Deck ' || n,
      case when n = 5 then 'a"),(\\' when n > 5 then repeat('A', 37) || n end,
      case n when 1 then '{"list": 4}' when 2 then '{"list": "4 Nami"}' when 6 then '{"list": "1 op01-00\\"),x"}'
        else '{"list": "1 OP01-001"}' end::jsonb,
      case n when 3 then 'private' when 4 then 'featured' else 'public' end, now() - n * interval '1 minute'
    from generate_series(1, ${ECO_DECK_LIMIT + 5}) n
  `)
  const requests = vi.spyOn(globalThis, 'fetch')
  const decks = await loadPublicDecks()
  // Proxies refuse longer URLs.
  for (const [url] of requests.mock.calls) expect(String(url).length).toBeLessThan(8000)
  expect([decks[0]?.name, decks.at(-1)?.name]).toEqual(['Deck 4', `Deck ${ECO_DECK_LIMIT + 1}`])
  expect(JSON.stringify(decks)).not.toContain(market.seller)
})
