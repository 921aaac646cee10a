/*
 * Runs the ecosystem statistics on small decks held in memory. `deck` turns a text list into an
 * `EcoDeck`, resolving its codes against `CARDS`, and the asynchronous builders get the same map
 * through `lookUp`. A code missing from the map, such as OP09-009, therefore stands for a card the
 * catalogue doesn't know. Arrays of decks are ordered newest first, and several expectations
 * depend on that order to settle ties.
 */
import { describe, expect, test } from 'vitest'
import { buildCardFamily, inferVariantLabel } from './card-family'
import { buildCardEcosystem, buildListingIntelligence } from './card-play'
import { buildDeckDetail } from './deck-detail'
import { adjustOwned, listDeckRows, measureCompletion, pickCoreCards } from './deck-rows'
import { classifyCardRoles, type EcoCardRow } from './eco-card'
import { type ListedDeck, parseEntries, toEcoDeck } from './eco-deck'
import { buildLeaderStats } from './leader-stats'
import { buildMetaSnapshot } from './meta-snapshot'

/**
 * The cast hides the fields that a test leaves out. `facts` comes last, so it replaces the
 * defaults.
 */
const card = (code: string, facts: Partial<EcoCardRow> = {}) =>
  ({ code, name: `Card ${code}`, type: 'CHARACTER', keywords: [], cost: null, ...facts }) as EcoCardRow

/**
 * A leader, a searcher and a 2k counter: the averages and insights below rely on these roles and
 * costs.
 */
const CARDS = new Map(
  [
    card('OP15-022', { name: 'Brook', type: 'LEADER', color: 'Green/Black', cost: 4 }),
    card('OP01-016', { name: 'Nami', cost: 1, effect: 'Look at 5 cards' }),
    card('OP01-006', { cost: 2, counter: 2000 }),
  ].map((row) => [row.code, row]),
)
/**
 * Ignores the codes it is asked for, so a builder has to cope with codes that the map lacks.
 */
const lookUp = async () => CARDS

/**
 * The list doubles as the deck's id, so decks with equal lists share an id. `facts` can replace
 * any stored field, including the leader.
 */
function deck(list: string, facts: Partial<ListedDeck> = {}) {
  const entries = parseEntries(list.replaceAll(', ', '\n'))
  const stored = { id: list, deck_name: 'Mine', leader_code: 'OP15-022', leader_name: null, format: 'OP' }
  return toEcoDeck({ ...stored, tags: [], updated_at: '', entries, ...facts }, CARDS)
}
/**
 * Calls `deck` for each item, so changing the entries of one deck leaves the others alone.
 */
const decks = (count: number, list: string) => Array.from({ length: count }, () => deck(list))

// A leader card in the list is found wherever it stands, and names the deck's leader by colours
// and name. Without one, a stored null falls back to the card in the list, while a blank gives no
// code; both then use the deck's own name.
test.each([
  [null, '4 OP01-006, 1 OP15-022', 'OP15-022', 'GB Brook'],
  [' ', '1 OP15-022', 'OP15-022', 'GB Brook'],
  [null, '1 OP01-016', 'OP01-016', 'Mine'],
  [' ', '1 OP01-016', null, 'Mine'],
])('stored leader %j with the list %j is %s', (stored, list, leader_code, leader_name) => {
  expect(deck(list, { leader_code: stored })).toMatchObject({ leader_code, leader_name })
})

// Cost 9 alone makes no finisher, but power 8000 does. Amounts must be read whole: -3000 and
// -10000 are removal, -2000 and -20000 are not. The minus may be a hyphen or U+2212. "Koala" must
// not pass for "K.O.", nor a return to your own hand for removal.
test.each<[Partial<EcoCardRow>, string[]]>([
  [{ counter: 2000, cost: 9, keywords: ['BLOCKER'] }, ['counter2k', 'blocker']],
  [{ power: 8000, effect: '[Blocker] K.O. up to 1' }, ['removal', 'blocker', 'finisher']],
  [{ type: 'EVENT', cost: 7, effect: 'Add up to 1 Event from your trash to your hand' }, ['searcher']],
  [{ effect: "Return up to 1 Character to the owner's hand" }, ['removal']],
  [{ effect: "Return it to the bottom of the owner's deck" }, ['removal']],
  [{ effect: 'Give it \u22123000 power' }, ['removal']],
  [{ effect: 'Give it -10000 power' }, ['removal']],
  [{ effect: 'Koala: return 1 Character to your hand, give -2000 power or -20000 power' }, []],
])('%j has the roles %j', (facts, roles) => {
  // `toEqual` also fixes the order of the roles: removal precedes blocker even where the text
  // names the blocker first.
  expect(classifyCardRoles(card('OP01-001', facts))).toEqual(roles)
})

test('the snapshot counts each deck once per card, and lists ties in the order of the decks', async () => {
  const twice = deck('2 OP01-016')
  // A second line for the same card: this deck now has 2 + 1 = 3 copies but still counts as one
  // deck.
  twice.entries.push({ code: 'OP01-016', qty: 1 })
  const snapshot = await buildMetaSnapshot(
    [deck('1 OP09-009, 1 OP01-006, Nami', { leader_code: '' }), twice, deck('4 OP01-016')],
    lookUp,
  )
  // Nami has 3 + 4 = 7 copies in two decks. The other two cards tie at one deck and keep their
  // order in the list. The array must match in length, so the line "Nami", which has no code, adds
  // no card.
  expect(snapshot.topCards).toMatchObject([
    { code: 'OP01-016', deckCount: 2, totalCopies: 7 },
    { code: 'OP09-009', name: null, roles: [] },
    { code: 'OP01-006' },
  ])
  // The leader with two decks comes first, although the deck without a leader code is newer.
  expect(snapshot.leaders).toMatchObject([{ code: 'OP15-022' }, { code: null, name: 'Mine' }])
  expect(snapshot.insights.map(({ label, value, meta }) => `${label}: ${value}, ${meta}`)).toEqual([
    'Most Played Leader: GB Brook, 2 decks',
    'Most Played Card: Nami, 2 decks',
    'Most Used Searcher: Nami, 2 decks',
    'Most Used 2k Counter: Card OP01-006, 1 deck',
  ])
})

describe('a card', () => {
  // The share alone does not decide: 5 of 20 decks (25 %) make a staple, but 4 of 5 (80 %) are too
  // few decks for that. 8 of 40 are only 20 %, yet hot.
  test.each([
    [5, 20, ['META_STAPLE']],
    [8, 40, ['HOT']],
    [4, 5, ['RISING']],
    [2, 2, ['TECH_CARD']],
    [0, 0, []],
  ])('in %i of %i decks is %j', async (count, all, tags) => {
    // The decks with the card are the newest ones. The last row leaves no decks at all, which must
    // give no tags rather than fail.
    const ecosystem = [...decks(count, '4 OP01-016'), ...decks(all - count, '4 OP01-006')]
    // The listing's code is in lower case and names a printing; both must still lead to OP01-016.
    expect((await buildListingIntelligence(ecosystem, 'op01-016_p1', lookUp)).tags).toEqual(tags)
  })

  test('is paired on a listing only with cards that the catalogue knows', async () => {
    const ecosystem = [deck('4 OP01-016, 4 OP09-009, 2 OP01-006', { tags: ['Benchmark 2'] })]
    // OP09-009 is in the same deck but missing from the pairs. The deck's own tag adds
    // `BENCHMARKED` to the tag earned by the count.
    expect(await buildListingIntelligence(ecosystem, 'OP01-016', lookUp)).toMatchObject({
      tags: ['TECH_CARD', 'BENCHMARKED'],
      totalCopies: 4,
      archetypes: [{ key: 'OP15-022', label: 'GB Brook', deckCount: 1 }],
      pairedCards: [{ code: 'OP01-006', sharedDecks: 1 }],
    })
  })

  test('counts all its decks and lists twelve', async () => {
    const ecosystem = [deck('4 OP09-009, 4 OP01-016'), ...decks(29, '4 OP01-016, 4 OP01-006')]
    const play = await buildCardEcosystem(ecosystem, 'OP01-016', lookUp)
    expect([play.deckCount, play.decks.length]).toEqual([30, 12])
    // Here the unknown OP09-009 stays, unlike on a listing. It is in the newest deck but shares
    // only 1 deck, against 29 for OP01-006.
    expect(play.pairedCodes.map(({ code }) => code)).toEqual(['OP01-006', 'OP09-009'])
  })
})

describe('a leader', () => {
  test('has a core from 80 % and tech cards from 10 to below 50 %', async () => {
    // Ten decks have this leader. OP01-016 is in 8 of them (80 %), OP09-009 in 1 (10 %), and
    // OP01-006 in 5: exactly 50 %, so neither core nor tech. The last deck has another leader and
    // must not count.
    const ecosystem = [
      ...decks(5, '1 OP15-022, 4 OP01-016, 1 OP01-006'),
      ...decks(3, '1 OP15-022, 4 OP01-016'),
      deck('1 OP15-022, 4 OP09-009'),
      deck('1 OP15-022'),
      deck('4 OP01-006', { leader_code: 'OP01-001' }),
    ]
    // Searchers are 8 × 4 / 10 = 3.2 per deck, and 2k counters 5 × 1 / 10 = 0.5. The leader's cost
    // of 4 stays out of the average cost, which it would raise well above 1.1.
    expect(await buildLeaderStats(ecosystem, 'op15-022', lookUp)).toMatchObject({
      deckCount: 10,
      core: [{ code: 'OP01-016', appearance: 80 }],
      tech: [{ code: 'OP09-009', appearance: 10 }],
      averages: { cost: 1.1, counters2k: 0.5, searchers: 3.2, removal: 0 },
    })
  })

  // Small samples yield no figures: with 2 decks even a card in both is not core, and with 4 a
  // card in one (25 %) is not yet tech. With 5 decks, one (20 %) is enough.
  test.each([
    [2, 0, 0],
    [4, 1, 0],
    [5, 1, 1],
  ])('with %i decks has %i core and %i tech cards', async (count, core, tech) => {
    const ecosystem = [...decks(count - 1, '4 OP01-016'), deck('4 OP01-016, 1 OP01-006')]
    const stats = await buildLeaderStats(ecosystem, 'OP15-022', lookUp)
    expect([stats.core.length, stats.tech.length]).toEqual([core, tech])
  })
})

test('a deck counts unresolved codes in its totals, never among its core', async () => {
  const own = deck('4 OP09-009, 4 OP01-016, 1 OP15-022')
  const ecosystem = [deck('4 OP01-016'), own, deck('4 OP01-006'), deck('4 OP01-016, 1 OP15-022')]
  const detail = (await buildDeckDetail(ecosystem, own.id, lookUp))!
  // The closest deck comes first. The deck itself and the one that shares no card are left out.
  expect(detail.related.map(({ shared }) => shared)).toEqual([2, 1])

  const rows = listDeckRows(detail)
  // The leader is not among the core cards either.
  expect(pickCoreCards(rows).map(({ code }) => code)).toEqual(['OP01-016'])
  // Six copies were marked as owned on another deck, more than this one needs. Even so, the first click on
  // "minus" must change the figures.
  const owned = adjustOwned(new Map([['OP01-016', 6]]), rows[0]!, -1)
  // The 6 owned copies are first cut to the 4 needed, then reduced to 3. That leaves 9 - 3 = 6
  // missing, and 3 / 9 is 33 %. OP09-009 counts among the 9.
  expect(measureCompletion(rows, owned)).toMatchObject({ totalCards: 9, missingCopies: 6, coverage: '33%' })
})

// "PROMO" must not be taken for a parallel because of its P. An unknown suffix is shown as it is,
// with spaces for underscores.
test.each([
  ['MANGA', 'Manga'],
  ['SP', 'SP'],
  ['P1', 'Parallel'],
  ['PROMO', 'Promo'],
  ['AA', 'Alt Art'],
  ['V2', 'Variant V2'],
  ['SEC_2', 'SEC 2'],
])('the printing %s is called %s', (suffix, label) => {
  expect(inferVariantLabel(`OP01-001_${suffix}`, 'OP01-001', null)).toBe(label)
})

test('the printings of a card start with the base one, followed by the others by label', () => {
  // OP01-0010 begins with the same characters but is another card, so a plain prefix test would
  // wrongly include it.
  const codes = ['OP01-001_SP', 'OP01-0010', 'OP01-001_AA', 'OP01-001']
  const { variants } = buildCardFamily(
    'OP01-001',
    codes.map((code) => card(code)),
  )
  expect(variants.map(({ variantLabel }) => variantLabel)).toEqual(['Base', 'Alt Art', 'SP'])
})
