/*
 * These tests build small decks from effect texts and check the numbers that `buildCoverageReport`
 * derives from them. `deckOf` makes the lookups, and a stubbed `window.localStorage` backed by
 * `stored` stands in for the browser's. A report remembers the step kinds it has seen, so the
 * order of calls within a test matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { NormalizedCard } from '@/lib/dozad-cards'
import type { CardLookup } from '@/lib/one-piece-cards'
import { buildCoverageReport } from '@/lib/simulator/effect-text/coverage'

/**
 * Emptied before each test, so step kinds remembered by one test can't change `newParserMatches`
 * in the next.
 */
const stored = new Map<string, string>()

beforeEach(() => {
  stored.clear()
  vi.stubGlobal('window', {
    localStorage: {
      getItem: (key: string) => stored.get(key) ?? null,
      setItem: (key: string, value: string) => stored.set(key, value),
    },
  })
})
afterEach(() => vi.unstubAllGlobals())

/** Returns a deck with one card for each effect text; the card code ends with its index. */
function deckOf(...effects: (string | null)[]): Map<string, CardLookup> {
  // Numbering restarts for each deck, so the first cards of two decks share `OP01-000` and count
  // as the same card.
  return new Map(
    effects.map((effect, i) => {
      const card = { name: `Card ${i}`, cardCode: `OP01-00${i}`, effect } as NormalizedCard
      return [
        card.name,
        { rawName: card.name, code: card.cardCode, status: 'matched', card, candidates: [card] },
      ]
    }),
  )
}

test('two empty decks give an empty report', () => {
  // With no blocks, the percentage is 0 rather than the NaN of 0 / 0.
  expect(buildCoverageReport(new Map(), new Map())).toMatchObject({
    totalClauses: 0,
    coveragePct: 0,
    knownFamilies: [],
    cardsInspected: 0,
  })
})

test('a report counts each block of each card once', () => {
  const player = deckOf(
    "[On Play] Draw 1 card; K.O. 1 of your opponent's Characters. [Trigger] Activate this card's [On Play] effect.",
    '[On Play] Dance. [On K.O.] Sing.',
    null,
    '[On Play] Draw 1 card; dance.',
    "[Main] Rest 1 DON!!.\n[Trigger] Activate this card's [Main] effect.",
  )
  // The enemy's card has the code of `Card 0`, so it is dropped: five cards remain, including the
  // one without text.
  const report = buildCoverageReport(player, deckOf("[On Play] The same code as the player's first card."))
  // Both blocks of `Card 1` are unknown, which leaves 5 of 7, or 71.4 %. `Card 3` counts as parsed
  // because its draw is understood, although "dance" isn't.
  expect(report).toMatchObject({
    cardsInspected: 5,
    totalClauses: 7,
    parsedClauses: 5,
    unknownClauses: 2,
    coveragePct: 71.4,
    autoResolved: 3,
    choiceResolved: 2,
    triggerResolved: 2,
    statusResolved: 2,
    timingBreakdown: [
      { timing: 'OnPlay', count: 3 },
      { timing: 'Trigger', count: 2 },
      { timing: 'OnKO', count: 1 },
      { timing: 'ActivateMain', count: 1 },
    ],
    knownFamilies: [
      { family: 'drawCards', count: 2 },
      { family: 'restDon', count: 2 },
      { family: 'koCharacter', count: 1 },
      { family: 'replayTiming', count: 1 },
    ],
    newParserMatches: ['drawCards', 'restDon', 'koCharacter', 'replayTiming'],
    cardsRequiringManualReview: [{ card: 'Card 1', cardCode: 'OP01-001', timings: ['OnPlay', 'OnKO'] }],
  })
  expect(report.unknownFamilies[0]).toEqual({
    card: 'Card 1',
    cardCode: 'OP01-001',
    timing: 'OnPlay',
    effectText: '[On Play] Dance. [On K.O.] Sing.',
    reason: 'No parser pattern matched any clause in this timing block.',
    finalStepKinds: ['raw'],
    acceptedKinds: [undefined],
    rawCount: 1,
    recognizedCount: 0,
  })
  // The report above already stored these kinds, so none is new.
  expect(buildCoverageReport(player, new Map()).newParserMatches).toEqual([])
})
