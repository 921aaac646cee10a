/*
 * Pins how a hand of card names and tags is graded, from the full evaluation down to the pieces it
 * can be built from. The large table goes through `evaluateHand`, while the later tests call the
 * metrics, insights, tag suggestions and cost reading directly, to reach cases that are hard to
 * isolate in a whole hand. Many expected values are exact scores and sentences, so a change to a
 * weight or a wording shows up here.
 */
import { expect, test } from 'vitest'
import { type CardTagMap, extractCost } from './card-tags'
import { evaluateHand } from './evaluate-hand'
import { NO_COUNTS } from './hand-evaluation'
import { computeBreakdownMetrics } from './report/breakdown-metrics'
import { toHandFacts } from './report/hand-facts'
import { buildInsights, hashStrings } from './report/insights'
import { suggestTags } from './suggest-tags'

const FIVE = ['A', 'B', 'C', 'D', 'E']
const BALLS = ['Energy Search A', 'Energy Search B', 'Ultra Ball', 'Nest Ball', 'Quick Ball']
/**
 * Gives each name the same tags. The keys are in lower case because tags are looked up that way,
 * whatever the case of the name in the hand.
 */
const all = (names: string[], ...tags: string[]) =>
  Object.fromEntries(names.map((name) => [name.toLowerCase(), tags]))
/**
 * The reasons are compared as a whole list, so their number and order matter too.
 */
const keep = (confidence: number, ...reasons: string[]) => ({ action: 'KEEP', confidence, reasons })
const mulligan = (confidence: number, ...reasons: string[]) => ({ action: 'MULLIGAN', confidence, reasons })

// In "costs in names", 1 and 2 are early, 9 and 10 are high, and 5 is neither. Two rows pin the
// scores 0 and 100. In "little ink", the Brick tag makes C the third uninkable card. Four copies
// of X are 3 duplicates, as the first isn't one. An unlisted game is graded as "generic", even if
// its name is a property that every object inherits, but an empty hand keeps the name it was
// given. A hand without a Basic must be mulliganed although it scores 49.
test.each<[string, string, string[], CardTagMap, object]>([
  [
    'untagged codes',
    'onepiece',
    ['OP01-001', 'OP01-002', 'OP01-003', 'OP01-004', 'OP01-005'],
    {},
    {
      score: 33,
      verdict: 'Slow Setup',
      tone: 'warn',
      warnings: [
        'No early play available',
        'No searcher or engine to find pieces',
        'No counter/defensive option',
      ],
      metrics: { curveQuality: 60, consistency: 35, defense: 30, lateGameWeight: 20 },
      mulligan: keep(71, 'Workable opener, no critical gaps'),
      openingPlan: [],
      strengths: ['Workable cards present'],
      weaknesses: [
        'No early play available',
        'No searcher or engine to dig for pieces',
        'No counter or defensive option',
      ],
      insights: [
        'Missing a cheap action — tempo will suffer',
        'No searchable starter — relies on top-decks',
        'No defensive option — bursty decks may punish',
      ],
    },
  ],
  [
    'a balanced hand',
    'onepiece',
    FIVE,
    {
      a: ['Starter', 'Low Cost'],
      b: ['Searcher', 'Low Cost'],
      c: ['Counter', '2k Counter'],
      d: ['Counter'],
      e: ['Engine'],
    },
    {
      score: 94,
      verdict: 'Strong Opener',
      positives: ['Balanced opener: early play, consistency, and defense', '3 counter options for defense'],
      metrics: { curveQuality: 84, consistency: 77, defense: 65, lateGameWeight: 10 },
      mulligan: keep(99, 'Searcher in hand', 'Early play + defense', 'Strong score (94)', 'High consistency'),
      openingPlan: [
        'Turn 1: play searcher to dig for missing pieces',
        'Turn 2: develop board with a second early play',
        'Turn 3: maintain curve and apply pressure',
      ],
    },
  ],
  [
    'three late cards',
    'onepiece',
    FIVE,
    all(['A', 'B', 'C'], 'High Cost'),
    {
      score: 16,
      verdict: 'Dead Opener',
      mulligan: mulligan(51, 'Hand score below playable threshold', 'Weak curve quality', 'No early play'),
    },
  ],
  [
    'costs in names',
    'onepiece',
    ['Nami (1)', 'Zoro [2]', 'Luffy 5c', 'Kaido (10)', 'Big Mom (9)'],
    {},
    { score: 39, stats: { early: 2, high: 2 } },
  ],
  ['only bricks', 'onepiece', FIVE, all(FIVE, 'Brick'), { score: 0, verdict: 'Brick Risk' }],
  [
    'too good to count',
    'onepiece',
    FIVE,
    all(FIVE, 'Starter', 'Searcher', '2k Counter', 'Low Cost'),
    { score: 100 },
  ],
  [
    'no Basic',
    'pokemon',
    BALLS,
    all(BALLS, 'Searcher'),
    { score: 49, verdict: 'Risky Keep', mulligan: mulligan(100, 'No Basic Pokémon — forced mulligan') },
  ],
  [
    'no land',
    'mtg',
    ['Lightning Bolt (1)', 'Shock (1)', 'Counterspell (2)', 'Opt (1)', 'Ponder (1)'],
    {},
    { score: 35, verdict: 'Dead Opener', mulligan: mulligan(73, 'No lands', 'Hand score in risky range') },
  ],
  [
    'little ink',
    'lorcana',
    ['A uninkable', 'B non-ink', 'C', 'D (2)', 'E (6)'],
    { c: ['Brick'] },
    { score: 29, stats: { inkable: 2, uninkable: 3 } },
  ],
  [
    'copies',
    'gundam',
    ['X', 'X', 'X', 'X', 'Y'],
    {},
    { score: 42, tcg: 'generic', warnings: ['3 duplicate copies in opener'] },
  ],
  [
    'names that every object has',
    'constructor',
    ['constructor', '__proto__'],
    {},
    { score: 50, tcg: 'generic' },
  ],
  ['nothing', 'gundam', [], {}, { score: 0, tcg: 'gundam', mulligan: mulligan(100, 'Empty hand') }],
])('%s in %s', (_name, tcg, hand, tags, evaluation) => {
  // Only the fields that a row names are compared, so a row can pin a single aspect. Arrays within
  // them must match completely.
  expect(evaluateHand(tcg, hand, tags)).toMatchObject(evaluation)
})

test('the seed is an FNV-1a hash, and an unremarkable hand gets neutral insights', () => {
  expect(hashStrings(['abc'])).toBe(440920404)
  // The facts are built from counts, not from cards, so that nothing but one early starter can set
  // off an insight.
  const quiet = toHandFacts('generic', { ...NO_COUNTS, size: 1, unique: 1, early: 1, starters: 1 })
  expect(buildInsights(quiet, 'great', 3)).toEqual([
    'Reasonable curve — at least one early play',
    'Mixed hand — outcome depends on early draws',
    'Workable hand — no major red flags',
  ])
})

test.each([
  [{ size: 8, early: 1 }, { curveQuality: 68 }],
  [{ size: 6, early: 1, high: 2, finishers: 3 }, { lateGameWeight: 66 }],
])('at a half, %j rounds to %j', (counts, metrics) => {
  // The row's counts come last, so that they replace those in `NO_COUNTS`. Each row checks just
  // one metric.
  expect(computeBreakdownMetrics(toHandFacts('onepiece', { ...NO_COUNTS, ...counts }))).toMatchObject(metrics)
})

// Keywords must be whole words: "Research" suggests a Searcher but "Researcher" doesn't, and the
// "land" in "Highland" is ignored. "2k" beside "Blocker" is not enough for a counter tag. The
// order of the suggested tags is checked as well.
test.each([
  ['Nami (1) search', 'onepiece', ['Low Cost', 'Searcher']],
  ['+2000 Counter Event', 'onepiece', ['Counter', '2k Counter', 'Event']],
  ['Blocker 2k', 'onepiece', ['Defensive']],
  ['Kaido [10] KO', 'generic', ['High Cost', 'Removal']],
  ['Research Basic ex', 'pokemon', ['Starter', 'Searcher', 'Finisher']],
  ['Researcher', 'pokemon', []],
  ['Highland Lake', 'mtg', []],
  ['Elsa Non-Ink', 'lorcana', ['Brick']],
])('"%s" in %s suggests %j', (name, tcg, tags) => {
  expect(suggestTags(name, tcg)).toEqual(tags)
})

test('costs are read from brackets first, and never from a code', () => {
  // Brackets needn't match, so "(3]" gives 3, and the first pair wins, so "[12] Foo (3)" gives 12.
  // Without brackets, a number followed by a lone "c" counts, with or without a space and in
  // either case. "x5c" fails because the digit doesn't start a word, "5 cards" because the "c"
  // doesn't end one, and the code has neither form.
  const names = ['Luffy (3]', '[12] Foo (3)', 'Luffy 5 C', 'x5c', '5 cards', 'OP05-117']
  expect(names.map(extractCost)).toEqual([3, 12, 5, null, null, null])
})
