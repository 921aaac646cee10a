/*
 * Runs the batch, deck audit and tournament jobs from their options to the finished report. The
 * games are really played, and only the card look-up is replaced. `start` stands in for the page
 * that normally drives a job, and `chunks` reads from the spy how the games were split up. The
 * spy's calls are the state shared between tests, so they are cleared after each one.
 */
import { afterEach, expect, test, vi } from 'vitest'
import type { Job, Run } from '@/lib/audits/frame/audit'
import { EMPTY_FILTERS, STARTER_LIBRARY } from '@/lib/decks/library/library-deck'
import { runBatch } from '@/lib/dozad-test-runner/run-batch'
import { resolveDeck } from '@/lib/one-piece-cards'
import { lookupOf } from '@/lib/simulator/test-data/decks'
import { analyticsRun, deckInitRun } from './analytics-runs'
import { tournamentRun } from './benchmark/tournament'

// With `spy`, the real function still runs and its calls are recorded.
vi.mock('@/lib/dozad-test-runner/run-batch', { spy: true })
vi.mock('@/lib/one-piece-cards', () => ({
  // All cards have the same name as their Leader.
  resolveDeck: vi.fn(async (names: string[]) => ({
    lookups: Object.fromEntries(
      names.map((name) => {
        // Only the Leader's number contains `-001`. The Characters of `deckOf` go from `-010` to
        // `-019`.
        const type = name.includes('-001') ? 'LEADER' : 'CHARACTER'
        return [name, lookupOf(name, { name: 'Luffy', type, cost: 1, power: 5000, effect: null })]
      }),
    ),
  })),
}))

// Clears the recorded calls but keeps the replaced look-up. Without it, `chunks` and the check for
// exactly one call would include earlier tests.
afterEach(() => vi.clearAllMocks())

/**
 * Builds a deck of 41 cards: one Leader and ten Characters with four copies each. The deck audit
 * below expects that number.
 */
function deckOf(set: string) {
  const others = Array.from({ length: 10 }, (_, place) => `4 ${set}-01${place}`)
  return {
    ...STARTER_LIBRARY[0]!,
    id: set,
    name: set,
    deck_name: set,
    list: [`1 ${set}-001`, ...others].join('\n'),
  }
}

const [A, B] = [deckOf('OP01'), deckOf('OP02')]
const profiles = { player: 'hard', enemy: 'easy' } as const
const BATCH = { decks: { player: A, enemy: B }, profiles, games: 7 }

/**
 * Loads and builds as one step, with a run that is never cancelled, doesn't pause and has no
 * earlier reports. The fixed date keeps the reports independent of the clock.
 */
async function start<Options, Input, Report>(job: Job<Options, Input, Report>, options: Options) {
  const run: Run = {
    signal: new AbortController().signal,
    setProgress() {},
    pause: async () => {},
    elapsedMs: () => 0,
    reportOf: () => null,
  }
  return job.build(await job.load(options, run), new Date(0))
}

/**
 * The options of each call of `runBatch`, in the order of play.
 */
const chunks = () => vi.mocked(runBatch).mock.calls.map(([options]) => options)

test('a batch is played in chunks of five, and only its Hard side has diagnostics of Hard', async () => {
  const { totalGames, diagnostics, confidence } = await start(analyticsRun, BATCH)
  // Seven games make one full chunk and a rest of two.
  expect(chunks().map(({ games }) => games)).toEqual([5, 2])
  expect([totalGames, confidence?.completionRate]).toEqual([7, 1])
  expect(diagnostics?.hardMain.player.turnsEvaluated).toBeGreaterThan(0)
  expect(diagnostics?.hardMain.enemy.turnsEvaluated).toBe(0)
  // JSON writes NaN and Infinity as null, so this finds any division by zero in the diagnostics.
  expect(JSON.stringify(diagnostics)).not.toContain('null')
})

// `BATCH` asks for 7 games, which this audit ignores.
test('the deck audit always plays 20 games, and flags none with complete decks', async () => {
  expect(await start(deckInitRun, BATCH)).toMatchObject({
    totalGames: 20,
    flaggedGames: 0,
    enemyMeta: { expectedCards: 41, leaderCount: 1 },
  })
})

test('a tournament plays both sides of a pair, and tells Leaders from Characters named alike', async () => {
  const report = await start(tournamentRun, {
    decks: [A, B],
    source: 'mine',
    filters: EMPTY_FILTERS,
    profiles,
  })
  expect(resolveDeck).toHaveBeenCalledExactlyOnceWith(expect.anything(), 'admin:benchmark-tournament')
  expect(chunks()[0]?.hardMain).toEqual({ player: true, enemy: false })
  expect(report).toMatchObject({
    runId: expect.stringMatching(/^bench-0-[a-z\d]{6}$/),
    totalGames: 40,
    matchups: [
      { deckA: 'OP01', games: 20 },
      { deckA: 'OP02', games: 20 },
    ],
  })
  // All cards are named alike, so recognising the Leader by name would leave one of the two
  // numbers at 0.
  for (const { leaderAttacks, characterAttacks } of report.matchups) {
    expect(Math.min(leaderAttacks, characterAttacks)).toBeGreaterThan(0)
  }
})
