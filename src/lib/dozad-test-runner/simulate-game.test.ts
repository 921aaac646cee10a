/*
 * Checks whole simulated games, first as properties over random decks, options and seeds, then as
 * fixed examples with plain decks. The properties step through a game turn by turn to test what
 * must hold after each turn, or compare two complete runs of one seed. The examples pin down turn
 * order, DON!! growth, attack bans, decking out and batches. Both depend on a `Chance` without
 * outside influences, so that a failing seed can be replayed.
 */
import * as fc from 'fast-check'
import { describe, expect, test } from 'vitest'
import { fightersOf } from '@/lib/dozad-ai/sim-side'
import { createChance } from '@/lib/simulator/engine/chance'
import { anyDeck, lookupOf, type TestDeck } from '@/lib/simulator/test-data/decks'
import { materializeSideCards } from './build-side'
import type { Game } from './game'
import type { GameOptions } from './game-records'
import { chanceOfGame, runBatch } from './run-batch'
import { setUpGame } from './set-up'
import { createSimIds } from './sim-ids'
import { playNextTurn, simulateGame } from './simulate-game'

const BOTH = { player: true, enemy: true }

/**
 * A fixed clock and a new id counter per call make two games of one seed comparable down to their
 * ids.
 */
const chanceOf = (seed: number) => createChance(seed, { nextId: createSimIds(), now: () => 0, warn() {} })

const pairing = (player: TestDeck, enemy: TestDeck): GameOptions => ({
  playerLookups: player.lookups,
  playerEntries: player.entries,
  enemyLookups: enemy.lookups,
  enemyEntries: enemy.entries,
})

/**
 * Mixes the Hard main phase for the player with different attack profiles for the enemy, so one
 * property covers many pairings of behaviour.
 */
const anyOptions = fc
  .tuple(
    anyDeck('OP01'),
    anyDeck('OP02'),
    fc.boolean(),
    fc.constantFrom('current', 'aggressive_don', 'random_target'),
  )
  .map(([player, enemy, isHard, variant]): GameOptions => {
    return { ...pairing(player, enemy), hardMain: { player: isHard }, aiProfiles: { enemy: variant } }
  })

/**
 * Lists the cards of every zone a side holds. A card that sits in two zones appears twice, and one
 * that got lost is absent, so either shows up in a comparison.
 */
function uidsOf({ sides }: Game, owner: 'player' | 'enemy'): string[] {
  const side = sides[owner]
  return [...side.deck, ...side.hand, ...side.life, ...side.stages, ...fightersOf(side)].map(({ uid }) => uid)
}

describe('any game', () => {
  test('keeps every card and every DON!! after every turn, and ends without an illegal action', () => {
    fc.assert(
      fc.property(anyOptions, fc.integer(), (options, seed) => {
        const game = setUpGame(options, chanceOf(seed))
        // Taken before the first turn, as the reference for every later comparison.
        const dealt = { player: uidsOf(game, 'player'), enemy: uidsOf(game, 'enemy') }
        const totals = { player: 0, enemy: 0 }
        while (!game.ending) {
          playNextTurn(game)
          for (const owner of ['player', 'enemy'] as const) {
            const { characters, stages, activeDon, totalDon } = game.sides[owner]
            // Both sides share one list of departed cards, so it is split by who was dealt the
            // card.
            const departed = game.departed.map(({ uid }) => uid).filter((uid) => dealt[owner].includes(uid))
            // Sorted, because cards change zones and order during play while the set of ids must
            // stay the same.
            expect([...uidsOf(game, owner), ...departed].sort()).toEqual(dealt[owner].toSorted())
            expect(characters.length).toBeLessThanOrEqual(5)
            expect(stages.length).toBeLessThanOrEqual(1)
            expect(activeDon).toBeLessThanOrEqual(totalDon)
            // `totals` holds the DON!! after the previous turn: the total may grow or stay, but
            // never shrink.
            expect(totalDon).toBeGreaterThanOrEqual(totals[owner])
            expect(totalDon).toBeLessThanOrEqual(10)
            totals[owner] = totalDon
          }
        }
        for (const { donPhase } of game.trace) {
          // Every turn must have recorded its DON!! phase, and what was spent and wasted must add
          // up to what was available.
          expect(donPhase!.donSpent + donPhase!.donWasted).toBe(donPhase!.donAvailable)
        }
        expect(game.issues.filter(({ kind }) => kind === 'illegal_action')).toEqual([])
      }),
    )
  })

  test('has the same result for the same seed, with or without telemetry of Hard', () => {
    // These keys are left out at any depth of the result, since they are expected to differ.
    // Everything else must match to the character, which proves that observing doesn't influence
    // play.
    const TELEMETRY = new Set(['hardLethal', 'hardThreat', 'hardCounter', 'hardCounterDefense'])
    const play = (options: GameOptions, seed: number) =>
      JSON.stringify(simulateGame(options, chanceOf(seed)), (key, value) =>
        TELEMETRY.has(key) ? undefined : value,
      )
    fc.assert(
      fc.property(anyOptions, fc.integer(), (options, seed) => {
        expect(play({ ...options, hardObserve: BOTH, hardCounter: BOTH }, seed)).toBe(play(options, seed))
      }),
      { numRuns: 40 },
    )
  })
})

describe('with plain decks', () => {
  // One Leader and one Character without effect text keep the examples predictable.
  const lookups = new Map([
    ['L', lookupOf('L', { type: 'LEADER', power: 5000 })],
    ['C', lookupOf('C', { power: 4000, counter: 1000 })],
  ])
  // `size` doesn't include the Leader, so `deckOf(50)` has 51 entries.
  const deckOf = (size: number): TestDeck => ({ lookups, entries: ['L', ...Array(size).fill('C')] })
  const plain = pairing(deckOf(50), deckOf(50))

  test('the first turn alternates each round up to the limit, and nobody attacks in round 1', () => {
    const game = simulateGame({ ...plain, playerFirst: true, maxTurns: 2 }, chanceOf(1))
    expect(game).toMatchObject({ outcome: 'max_turns', winner: null, turns: 2 })
    // The player opens round 1 and the enemy round 2, so the enemy takes two turns in a row. Each
    // side has 1 DON!! in round 1 and 1 + 2 = 3 in round 2.
    expect(game.trace.map((turn) => [turn.activeSide, turn.totalDon])).toEqual([
      ['player', 1],
      ['enemy', 1],
      ['enemy', 3],
      ['player', 3],
    ])
    expect(game.trace[0]!.attackEvals).toMatchObject([
      { resolved: false, blockedReason: 'You cannot attack on the first turn.' },
    ])
  })

  test('a Leader whose text forbids it to attack stays out of every battle', () => {
    const banned = lookupOf('L', { type: 'LEADER', power: 5000, effect: 'This Leader cannot attack.' })
    // The later entry replaces the plain Leader under the same key, and for the player alone.
    const playerLookups = new Map([...lookups, ['L', banned]])
    const { trace } = simulateGame({ ...plain, playerLookups, maxTurns: 5 }, chanceOf(1))
    const leaderAttacks = trace.filter(({ attackEvals }) =>
      attackEvals.some(({ attacker, resolved }) => attacker === 'L' && resolved),
    )
    // Both Leaders are called L, so the active side tells them apart. Expecting exactly the enemy
    // also proves that Leaders do attack here.
    expect(new Set(leaderAttacks.map(({ activeSide }) => activeSide))).toEqual(new Set(['enemy']))
  })

  test.each(['DON', 'DON!!'])('a card of the type %s is not dealt', (type) => {
    const withDon = new Map([...lookups, ['D', lookupOf('D', { type })]])
    // The list must hold exactly one card, so the Leader isn't among the dealt cards either.
    expect(materializeSideCards(withDon, { entries: ['L', 'C', 'D'] }).all).toMatchObject([{ code: 'C' }])
  })

  test('a side that cannot draw loses', () => {
    // The player skips the draw of the opening turn. The enemy's nine cards are used up by the
    // deal, so its first draw already fails in round 1.
    const game = simulateGame({ ...pairing(deckOf(50), deckOf(9)), playerFirst: true }, chanceOf(1))
    expect(game).toMatchObject({ outcome: 'deck_out_enemy', winner: 'player', turns: 1 })
  })

  test('a game of a batch replays without those before it', () => {
    const batch = runBatch({ ...plain, games: 4 }, 7)
    // Index 3 is the fourth game of the batch, replayed here from its seed alone.
    expect(simulateGame(plain, chanceOfGame(7, 3))).toEqual(batch.games[3])
    expect(batch.playerWins + batch.enemyWins + batch.draws).toBe(4)
  })

  test('a batch can stop at a deck without a Leader', () => {
    const batch = runBatch({ ...plain, playerEntries: ['C'], games: 3, stopOnError: true })
    // The first game ends during set-up, so two of the three are never played. Without a winner it
    // counts as a draw, and its one issue is the illegal action.
    expect(batch).toMatchObject({ totalGames: 1, stoppedEarly: true, draws: 1, totalIllegal: 1 })
  })
})
