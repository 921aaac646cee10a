/*
 * Tests the diagnostics from the played batch to the admin's correction form. The server functions
 * and the deck check are mocked, while `runTest` really plays its games and cuts them into slices.
 * The report tests use hand-made batches instead, holding only the fields that the function under
 * test reads.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { persistAiGameTraces } from '@/lib/ai-game-traces.functions'
import { validateDeckIntegrity } from '@/lib/decks/library/deck-integrity'
import { reportMissingCards } from '@/lib/dozad-missing-cards.functions'
import type { BatchResult } from '@/lib/dozad-test-runner/run-batch'
import { buildCoverageReport } from '@/lib/simulator/effect-text/coverage'
import { lookupOf } from '@/lib/simulator/test-data/decks'
import { aggregateHardLethal, recommendFix } from './batch-report'
import { EMPTY_REPAIR, readRepair } from './card-repair'
import { type RunReport, runTest } from './test-run'
import { InputSchema } from './trace-schema'
import { mergeUnknownRows, traceUnknownRow } from './unknown-rows'

// Vitest hoists these calls above the imports, so the modules under test get the mocks too.
vi.mock('@/lib/ai-game-traces.functions', () => ({ persistAiGameTraces: vi.fn() }))
vi.mock('@/lib/dozad-missing-cards.functions', () => ({ reportMissingCards: vi.fn() }))
// Only the check itself is replaced. The rest stays real because `runTest` builds its refusal
// message with `DeckIntegrityError` from the same module.
vi.mock('@/lib/decks/library/deck-integrity', async (original) => ({
  ...(await original<object>()),
  validateDeckIntegrity: vi.fn(),
}))

describe('a run', () => {
  // The deck list repeats one card 50 times, so two entries cover the whole deck.
  const lookups = new Map([
    ['OP01-001', lookupOf('OP01-001', { type: 'LEADER', power: 5000 })],
    ['OP01-016', lookupOf('OP01-016', { cost: 1, power: 6000 })],
  ])
  const deck = { lookups, list: '1 OP01-001\n50 OP01-016', deckName: '', leaderCode: null, leaderName: null }
  const clean = { ok: true, items: [], missingCodes: [], unparseableKeys: [] }

  // Runs a batch between two copies of the same deck. `runTest` returns nothing, so the batch is
  // caught through `onReport`; if the run is refused, the error passes through to the caller.
  async function play(games: number) {
    const reports: RunReport[] = []
    await runTest(
      {
        games,
        stopOnError: false,
        profiles: { player: 'hard', enemy: 'easy' },
        decks: { player: deck, enemy: deck },
      },
      { onIntegrity() {}, onProgress() {}, onReport: (report) => void reports.push(report) },
    )
    return reports[0]!.batch
  }

  beforeEach(() => {
    // Must come before the lines below, or it would wipe the default answers they set. Each test
    // then adds the server answers it needs.
    vi.resetAllMocks()
    for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {})
    vi.mocked(validateDeckIntegrity).mockResolvedValue(clean)
  })

  test('stores every game and who went first, in several requests with one batch id', async () => {
    vi.mocked(persistAiGameTraces).mockResolvedValue({ ok: true, inserted: 1, batchId: '' })
    // Twelve games at five per call make slices of 5, 5 and 2, hence the three requests expected
    // below.
    const batch = await play(12)
    // Parsing with the real schema makes the test fail if a payload doesn't fit it. The game
    // indexes must run on across slices, from 0 to 11, instead of starting again in each one.
    const slices = vi.mocked(persistAiGameTraces).mock.calls.map(([call]) => InputSchema.parse(call.data))
    expect([slices.length, new Set(slices.map(({ batchId }) => batchId)).size]).toEqual([3, 1])
    expect(
      slices.flatMap(({ games }) => games).map(({ gameIndex, playerFirst }) => [gameIndex, playerFirst]),
    ).toEqual(batch.games.map(({ trace }, index) => [index, trace[0]!.activeSide === 'player']))
  })

  test('keeps its report when the traces cannot be stored', async () => {
    vi.mocked(persistAiGameTraces).mockRejectedValue(new Error('offline'))
    // The report is delivered before the traces are sent, and the rejected call is only logged, so
    // `play` still resolves.
    expect((await play(1)).totalGames).toBe(1)
  })

  test('is refused for an unresolved card, even if reporting the card fails', async () => {
    vi.mocked(validateDeckIntegrity).mockResolvedValue({ ...clean, ok: false, missingCodes: ['OP99-001'] })
    // This second failure must not hide the first: the player should still read about the
    // unresolved card, not "offline".
    vi.mocked(reportMissingCards).mockRejectedValue(new Error('offline'))
    await expect(play(1)).rejects.toThrow(
      'Deck contains unresolved card: OP99-001. Queued in Admin → Missing Cards for repair.',
    )
    expect(reportMissingCards).toHaveBeenCalledWith({ data: { codes: ['OP99-001'] } })
  })
})

describe('the report', () => {
  const gap = {
    unknownClauses: 1,
    cardsRequiringManualReview: [{ card: 'Nami', cardCode: 'OP01-016', timings: ['OnPlay'] }],
  }
  // Five warnings on four different cards: the repeated A must be named once, and D must be cut
  // off behind the ellipsis.
  const warnings = [...'AABCD'].map((card) => ({ kind: 'partial_effect_warning', card }))
  // A batch with nothing to report. Each row below lays its faults over it, so a row states only
  // what differs.
  const calm = {
    games: [],
    totalIllegal: 0,
    totalManual: 0,
    uniqueMissingPatterns: [],
    topSuggestion: 'Mend the rules.',
    coverage: { unknownClauses: 0, cardsRequiringManualReview: [] },
  }

  // The first row has an illegal state and a coverage gap at once, which proves that the illegal
  // state takes precedence.
  test.each([
    [{ totalIllegal: 1, coverage: gap }, 'Mend the rules.'],
    [
      { coverage: gap },
      'Coverage gap: 1 unknown clause, 1 card need manual review — start with Nami (OP01-016) [OnPlay].',
    ],
    [{ games: [{ issues: warnings }] }, 'Review parser warnings: A, B, C….'],
    [{}, 'No blocking parser issues detected. Review parser warnings or expand deck coverage.'],
  ])('recommends by the gravest fault: $1', (faults, advice) => {
    expect(recommendFix({ ...calm, ...faults } as unknown as BatchResult)).toBe(advice)
  })

  test('counts a lethal attempt as a success only in a game that was won', () => {
    const turn = (attack: object) => ({ activeSide: 'player', attackEvals: [attack] })
    const attempt = { lethalDetected: true, lethalOverrideTriggered: true, resolved: true }
    // Five turns are checked. The empty attack drops out at the second count and the merely
    // detected one at the third, which leaves three attempts. One resolved in a won game, one
    // resolved in a lost game and one didn't resolve, so there is one success and one failure
    // reason.
    const games = [
      { winner: 'player', trace: [turn({}), turn({ lethalDetected: true }), turn(attempt)] },
      { winner: 'enemy', trace: [turn(attempt), turn({ ...attempt, resolved: false })] },
    ]
    expect(aggregateHardLethal({ games } as unknown as BatchResult, 'player')).toEqual({
      lethalCheckPerformed: 5,
      lethalAvailable: 4,
      lethalAttempted: 3,
      lethalSucceeded: 1,
      lethalFailedReason: new Map([['trigger_changed_state', 1]]),
    })
  })

  test('lists a card unknown in two timings once, and traces its whole text', () => {
    // The filler adds 300 characters, so a trace that shortened the text would not equal `effect`.
    const effect = `[On Play] Sing ${'la '.repeat(100)}loudly.\n[Trigger] Dance.`
    const deck = new Map([['Brook', lookupOf('OP01-022', { effect })]])
    const rows = mergeUnknownRows(buildCoverageReport(deck, deck).unknownFamilies)
    expect(rows).toMatchObject([{ count: 2, timings: ['OnPlay', 'Trigger'] }])
    // The merged row covers two timings, and the trace is expected to give the first.
    expect(traceUnknownRow(rows[0]!, deck, new Map())).toMatchObject({
      rawEffectText: effect,
      timing: 'OnPlay',
    })
  })
})

test('a correction needs a code and a name, and keeps only numbers as numbers', () => {
  // A code made only of spaces counts as blank, so the name alone isn't enough.
  expect(readRepair({ ...EMPTY_REPAIR, code: ' ', name: 'Nami' })).toBeNull()
  // The counter "0" must stay 0 and not turn into `null`, unlike the unreadable power and the
  // blank set.
  expect(
    readRepair({
      ...EMPTY_REPAIR,
      code: 'OP01-016',
      name: ' Nami ',
      cost: ' 7 ',
      power: 'seven',
      counter: '0',
    }),
  ).toMatchObject({ name: 'Nami', cost: 7, power: null, counter: 0, set: null })
})
