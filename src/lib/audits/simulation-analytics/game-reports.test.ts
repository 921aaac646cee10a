/*
 * Checks the statistics that are derived from finished games: batch averages, integrity flags, the
 * report on how decks start, and the diagnostics of the AI with its comparison of Hard and Normal.
 * No game is simulated here. Each test writes its games with the builders of `test-games`, stating
 * just the fields that matter to it, and passes them through the same functions that the reports
 * use. The expected numbers follow from those few fields and the builders' defaults.
 */
import { describe, expect, test } from 'vitest'
import type { SimAttackEval } from '@/lib/dozad-test-runner/attacks/records'
import type { SimGameResult } from '@/lib/dozad-test-runner/game-records'
import { lookupOf } from '@/lib/simulator/test-data/decks'
import { collectAiDiagnostics, normalizeAiDiagnostics } from './ai-diagnostics'
import { aggregate } from './batch-metrics'
import { buildDeckInitReport, computeDeckMeta } from './deck-init'
import { buildIntegrityRow } from './game-integrity'
import { summarizeGame } from './game-summary'
import { compareHardWithNormal } from './hard-vs-normal'
import { attack, boardWith, DRAW, game, turn } from './test-games'

/**
 * Both sides get this same deck, so the two rows of `deckStats` can be told apart by `side` alone.
 */
const DECK = { id: 'a', name: 'A' }

test('the metrics average over games, turns or attack phases, and a draw is a loss for both', () => {
  // Four attacks in two traced turns give 2 per turn. One lost Life card and one "Blocked" reason
  // over two games give 0.5 each, and two counter cards give 1. The target that merely has a
  // blocker adds nothing to the blockers used.
  const attackEvals = [
    attack({ lifeLost: true }),
    attack({ counterCardsConsumed: 2 }),
    attack({ target: 'character', blockedReason: 'Blocked' }),
    attack({ target: 'character', targetHasBlocker: true }),
  ]
  // One of the two turns has a DON!! phase, so the average is 3 / 1 and not 3 / 2. The won game
  // has 7 turns and the draw 25, hence 16 on average.
  const won = game({ trace: [turn({ attackEvals, donPhase: { donSpent: 3 } }), turn()] })
  const games = [won, DRAW].map((one) => summarizeGame(one))
  expect(aggregate(games, DECK, DECK)).toMatchObject({
    avgTurns: 16,
    avgAttacksPerTurn: 2,
    avgDonSpent: 3,
    avgLifeDamageDealt: 0.5,
    avgCountersUsed: 1,
    avgBlockersUsed: 0.5,
    lifeZeroLosses: 1,
    maxTurnsHits: 1,
    deckStats: [
      { side: 'player', losses: 1, winRate: 0.5 },
      { side: 'enemy', losses: 2, winRate: 0 },
    ],
  })
})

// A board of 40 cards and a final deck of 31 differ by 9, one short of the ten in the flag's name.
// In the next case the deck goes from 2 to the default 0, which raises nothing. The last two cases
// differ only in the number of traced turns, since each turn keeps the default number 2.
test.each([
  ['refused before play', game({ outcome: 'illegal_state', winner: null }), ['no_legal_win_condition']],
  [
    'decked out with cards left',
    game({ outcome: 'deck_out_player', trace: [turn(), turn()], finalDeck: { player: 31, enemy: 0 } }),
    ['deckout_before_10_drawn', 'deckout_with_deck_remaining'],
  ],
  [
    'decked out by the draws of its last turn',
    game({ outcome: 'deck_out_player', trace: [turn(), turn({ board: boardWith(2) })] }),
    [],
  ],
  ['without damage', game({ trace: [turn({ attackEvals: [attack()] })] }), ['zero_life_damage_with_attacks']],
  ['of three turns without DON!!', game({ trace: [turn(), turn(), turn()] }), []],
  ['of four', game({ trace: [turn(), turn(), turn(), turn()] }), ['low_don_spend_after_turn_3']],
])('the integrity flags of a game %s', (_, played, flags) => {
  // The whole list is compared, so an extra flag or another order fails too.
  expect(buildIntegrityRow(played, 1).flags).toEqual(flags)
})

// With 5 cards in hand and 5 as Life, a deck of 50 has 40 left. One card fewer is still accepted,
// 38 is not, and a deck of 1 raises both flags.
test.each([
  [39, {}],
  [38, { deck_size_below_expected: 1 }],
  [1, { deck_size_below_expected: 1, deck_starts_at_one: 1 }],
])('a game counts each flag once when both decks of 50 start with %i cards', (left, flagCounts) => {
  // Only the Leader can be looked up. The 50 other names stay unknown, yet still count towards the
  // size of the deck.
  const lookups = new Map([['OP01-001', lookupOf('OP01-001', { type: 'Leader' })]])
  const meta = computeDeckMeta('a', 'A', ['OP01-001', ...Array(50).fill('nonsense')], lookups)
  const sides = ['player', 'enemy'] as const
  // Both sides start with the same shortage, so a count of 1 shows that a flag is counted per game
  // and not per side.
  const played = game({
    trace: sides.map((activeSide) => turn({ activeSide, board: boardWith(left) })),
    openingHands: sides.map((side) => ({ side, initialHandCodes: Array(5).fill('') })) as never,
  })
  expect(meta).toMatchObject({ leaderId: 'OP01-001', unknownCount: 50 })
  expect(buildDeckInitReport([played], '', meta, meta, new Date(0)).flagCounts).toEqual(flagCounts)
})

describe('the diagnostics', () => {
  // The player is Normal and the enemy Hard in each test of this group. `add` is passed without
  // its object, so it must work without `this`.
  function diagnose(...games: SimGameResult[]) {
    const diagnostics = collectAiDiagnostics({ player: 'normal', enemy: 'hard' })
    games.forEach(diagnostics.add)
    return diagnostics.finish()
  }
  const lethal = (fields: Partial<SimAttackEval>) => attack({ lethalDetected: true, ...fields })
  // A Leader without Life cards has none to lose, so the win shows in `attackWouldConnect` and not
  // in `lifeLost`.
  const winningBlow = lethal({ attackWouldConnect: true, lifeLost: false })

  // Attempts are counted per turn but failure reasons per attack, so the second case has a success
  // and a failure in one turn. "First turn" matches none of the patterns for a refusal and ends up
  // as `unknown`.
  test.each([
    ['the blow that wins', [winningBlow], 1, []],
    [
      'a countered attempt, then the blow',
      [lethal({ counterCardsConsumed: 1 }), winningBlow],
      1,
      ['countered_out'],
    ],
    ['a refused attempt', [lethal({ resolved: false, blockedReason: 'First turn' })], 0, ['unknown']],
  ])('count %s as one attempt', (_, attackEvals, lethalSucceeded, reasons) => {
    const { player } = diagnose(game({ trace: [turn({ attackEvals })] }))
    // `failureReasons` holds a zero for each reason that did not occur, and these are dropped
    // before the comparison.
    const failures = Object.entries(player.failureReasons).filter(([, count]) => count > 0)
    expect(player).toMatchObject({ lethalAttempts: 1, lethalSucceeded })
    expect(failures.map(([reason]) => reason)).toEqual(reasons)
  })

  test('credit counters to the defender, whose efficiency stops at 1', () => {
    // The record lies in a turn of the player, but the enemy is the one defending. 3000 needed for
    // 2000 spent would be 1.5, which is cut to 1.
    const hardCounterDefense = { decisions: 2, defendedPowerNeeded: 3000, defendedPowerSpent: 2000 }
    const { hardCounter } = diagnose(game({ trace: [turn({ hardCounterDefense })] }))
    expect(hardCounter).toMatchObject({
      player: { decisions: 0 },
      enemy: { decisions: 2, counterEfficiency: 1 },
    })
  })

  test('of an older report get their missing values, and lose obsolete keys', () => {
    const { player } = normalizeAiDiagnostics({
      player: { failureReasons: { unknown: 2, gone: 1 } } as never,
    })
    expect(player.raceStateDistribution).toEqual({ ahead: 0, even: 0, behind: 0 })
    // The values come in the order of `FAILURE_LABELS`, where `unknown` is the last of seven. The
    // obsolete `gone` would show up as an eighth value.
    expect(Object.values(player.failureReasons)).toEqual([0, 0, 0, 0, 0, 0, 2])
  })

  test('count draws as wins of neither Hard nor Normal', () => {
    // The enemy is Hard, so its 4 wins of 10 make 40%. The three draws stay in the total, which is
    // why the rates don't add up to 100%.
    const [winRate] = compareHardWithNormal({ totalGames: 10, playerWins: 3, enemyWins: 4 }, diagnose())!
    expect(winRate).toMatchObject({ hard: '40.0%', normal: '30.0%', delta: '10.0pp' })
  })
})
