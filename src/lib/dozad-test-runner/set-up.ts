/*
 * Builds the complete starting state of a game, which the turn loop then changes in place. Both
 * sides are built from their lookups and entries with one shared `Chance`, and the counters and
 * reports start empty. A missing Leader is recorded as an issue together with an ending, so the
 * caller gets a game that is already over instead of an exception.
 */
import type { Chance } from '@/lib/simulator/engine/chance'
import { createBenchmarkParityReport } from '@/lib/simulator/engine/parity-report'
import { createCombatIntegrityReport } from './attacks/combat-integrity'
import { buildSide, type DeckLookups } from './build-side'
import type { Game } from './game'
import type { GameOptions } from './game-records'

/** Deals both players' cards. If a deck has no Leader, the game ends immediately. */
export function setUpGame(options: GameOptions, chance: Chance): Game {
  // The player is built before the enemy, and both before the first side is drawn. Another order
  // could turn the same seed into a different game.
  const player = buildSide('player', options.playerLookups, { entries: options.playerEntries }, chance)
  const enemy = buildSide('enemy', options.enemyLookups, { entries: options.enemyEntries }, chance)
  // A given `playerFirst`, even `false`, decides the first side without drawing a random number.
  const game: Game = {
    options,
    chance,
    sides: { player: player.sim, enemy: enemy.sim },
    departed: [],
    firstSide: (options.playerFirst ?? chance.random() < 0.5) ? 'player' : 'enemy',
    round: 0,
    issues: [],
    trace: [],
    openingHands: [player.opening, enemy.opening],
    playAudit: {
      candidatesBuilt: 0,
      legalCandidates: 0,
      illegalFiltered: 0,
      filtered: [],
      candidatesByType: { character: 0, event: 0, stage: 0 },
      playsByType: { character: 0, event: 0, stage: 0 },
    },
    engineParity: createBenchmarkParityReport(),
    combatIntegrity: createCombatIntegrityReport(),
  }
  // If both decks lack a Leader, one issue is recorded, for the player.
  if (!player.sim.leader) refuseToStart(game, 'Player', options.playerLookups)
  else if (!enemy.sim.leader) refuseToStart(game, 'Enemy', options.enemyLookups)
  return game
}

function refuseToStart(game: Game, owner: string, lookups: DeckLookups): void {
  // This count affects just the wording of the reason; the game is refused either way.
  const candidates = [...lookups.values()].filter(({ card }) => card?.type?.toUpperCase() === 'LEADER').length
  const reason =
    candidates > 0
      ? `${owner} deck has ${candidates} Leader candidate(s) but none were assigned. Check lookup pipeline — the playtable assigned a Leader from the same deck.`
      : `${owner} deck has no Leader card. Leader candidates found: 0. Ensure the playtable has loaded a deck and detected the Leader before running.`
  game.issues.push({ kind: 'illegal_action', reason, expected: 'Each deck must declare exactly one Leader.' })
  game.ending = { outcome: 'illegal_state', winner: null }
}
