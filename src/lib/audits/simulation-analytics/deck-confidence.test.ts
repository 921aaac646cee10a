/*
 * Checks the confidence score, tier and warnings case by case, and the merging of coverage reports
 * that supplies its input. The cases each change a few fields of a perfect run of 100 games, so a
 * wrong score points to one deduction.
 */
import { expect, test } from 'vitest'
import { buildCoverageReport, type UnknownFamily } from '@/lib/simulator/effect-text/coverage'
import { lookupOf } from '@/lib/simulator/test-data/decks'
import { computeDeckConfidence, type DeckConfidenceInput } from './deck-confidence'
import { mergeCoverageReports } from './merge-coverage'

/**
 * The cast lets a family consist of just a card and a timing, which are enough for sorting and
 * weighing it.
 */
const covered = (coveragePct: number, timings: UnknownFamily['timing'][] = []) => ({
  coverage: {
    coveragePct,
    unknownFamilies: timings.map((timing) => ({ card: 'Nami', timing }) as UnknownFamily),
    cardsRequiringManualReview: [],
  },
})

// Some scores show a cap or rounding: seven major effects weigh 28 but cost 25, and a coverage of
// 89 costs 5.5, so 94.5 rounds to 95. Half a run loses 10 for stopping and 15 for the missing
// games.
test.each<[string, Partial<DeckConfidenceInput>, number, string, string[]]>([
  ['a perfect run', {}, 100, 'very_high', ['Simulator fully understands']],
  ['one minor effect unread', covered(100, ['EndOfYourTurn']), 99, 'very_high', []],
  ['one combat effect unread', covered(100, ['OnKO']), 98, 'very_high', ['1 unsupported effect affect']],
  [
    'seven major ones',
    covered(100, Array(7).fill('OnPlay')),
    75,
    'moderate',
    ['7 unsupported effects include'],
  ],
  ['a coverage of 89', covered(89), 95, 'very_high', ['Effect coverage is 89.0%']],
  ['3 illegal games', { illegalStateGames: 3 }, 99, 'very_high', ['3 of 100 games']],
  [
    'half a run',
    { requestedGames: 200, stoppedEarly: true },
    75,
    'moderate',
    ['stopped early', '100 of 200'],
  ],
  ['no games', { ...covered(0), totalGames: 0 }, 20, 'experimental', ['is 0.0%', 'Only 0 of 0']],
])('the confidence in %s', (_, input, score, tier, warnings) => {
  // The arrays must have equal length, so an unexpected extra warning fails the case too, and an
  // empty list demands no warnings.
  expect(computeDeckConfidence({ ...covered(100), totalGames: 100, ...input })).toMatchObject({
    score,
    tier,
    warnings: warnings.map((text) => expect.stringContaining(text)),
  })
})

// The unread card occurs in both reports and the readable one in the first, so 1 of 3 clauses is
// covered, or 33.3%.
test('merged reports count a card for each matchup and list it once', () => {
  const deckOf = (code: string, effect: string) => new Map([[code, lookupOf(code, { effect })]])
  const unread = deckOf('OP01-002', '[On Play] Do something that nobody can read.')
  const read = deckOf('OP01-003', '[On Play] Draw 2 cards.')
  const reports = [buildCoverageReport(unread, read), buildCoverageReport(unread, new Map())]
  expect(mergeCoverageReports(reports, new Date(0))).toMatchObject({
    totalClauses: 3,
    coveragePct: 33.3,
    unknownFamilies: [{ cardCode: 'OP01-002' }],
    cardsRequiringManualReview: [{ timings: ['OnPlay'] }],
  })
})
