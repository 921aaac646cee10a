import { expect, test } from 'vitest'
import { deriveHighlights } from './match-highlights'
import { summarizeMatch } from './selectors'
import { initialState } from './state'

const QUIET = summarizeMatch(initialState()).telemetry

test.each([
  ['player', 'life-zero', { turns: 7 }, ['Clean win — keep iterating on this matchup.']],
  ['player', 'life-zero', { turns: 6 }, ['Match ended in under 7 turns (6).']],
  [
    'enemy',
    'concede',
    { turns: 2, playerLifeRemaining: 1 },
    ['Tough loss — review the deck and try a rematch.'],
  ],
  ['enemy', 'deck-out', { countersUsed: 17 }, ['You decked out.', 'Used 17+ counters on defense.']],
] as const)('the %s wins by %s with %j', (winner, reason, counts, lines) => {
  expect(deriveHighlights(winner, reason, { ...QUIET, ...counts })).toEqual(lines)
})

test('only the first five highlights are told', () => {
  const counts = { turns: 5, playerLifeRemaining: 1, countersUsed: 15, charactersPlayed: 10, blockersUsed: 3 }
  const lines = deriveHighlights('player', 'deck-out', { ...QUIET, ...counts })
  expect(lines.slice(4)).toEqual(['Played 10+ characters.'])
})
