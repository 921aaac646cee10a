// Traces are large, so a long run keeps only this summary of each game. Most statistics of the run come from
// these summaries.

import { countWhere } from '@/lib/base/count-where'
import { sumOf } from '@/lib/base/sum-of'
import type { BoardSide } from '@/lib/dozad-rules'
import type { SimAttackEval } from '@/lib/dozad-test-runner/attacks/records'
import type { SimGameResult, SimTurnTrace } from '@/lib/dozad-test-runner/game-records'
import { zeros } from './figures'

/** A Character may have its Leader's name, so a Leader's attacks are recognised by its card code. */
export type LeaderCodes = Partial<Record<BoardSide, string | null>>

/**
 * `word` must be in lower case, since only the reason is converted. An attack without a reason
 * mentions nothing.
 */
const mentions = ({ blockedReason = '' }: SimAttackEval, word: string) =>
  blockedReason.toLowerCase().includes(word)

/**
 * Tells whether counters were used at all: two cards against one attack are one use, but add 2 to
 * `counterCards`.
 */
const isCountered = (attack: SimAttackEval) => attack.counterCardsConsumed > 0

/** What one attack adds to each total; `true` adds 1. */
const ATTACK_TOTALS = {
  attacks: () => 1,
  resolvedAttacks: (attack) => attack.resolved,
  // Without a known Leader code, no attack that has an `attackerCode` matches, and the total stays
  // 0.
  attacksByLeader: (attack, leaderCode) => attack.attackerCode === leaderCode,
  attacksOnLeader: (attack) => attack.target === 'leader',
  // The comparison turns a missing `lifeLost` into `false`. Passed on as undefined, it would
  // become NaN and spoil the total.
  lifeDamage: (attack) => attack.lifeLost === true,
  counterCards: (attack) => attack.counterCardsConsumed,
  counterUses: isCountered,
  lifeSavedByCounter: (attack) => isCountered(attack) && attack.target === 'leader',
  blockedAttacks: (attack) => mentions(attack, 'block'),
  triggers: (attack) => mentions(attack, 'trigger'),
  lifeTriggers: (attack) => mentions(attack, 'trigger') && mentions(attack, 'life'),
  // An unknown power adds 0 here. The next total counts the attacks whose power is known, so an
  // average over both isn't lowered by the others.
  targetPower: (attack) => attack.targetPower ?? 0,
  attacksWithTargetPower: (attack) => attack.targetPower !== undefined,
  // Equal power is enough and isn't counted. An unknown target power is taken as 0.
  underPowerAttacks: ({ attackPowerWithDon, targetPower = 0 }) => attackPowerWithDon < targetPower,
} satisfies Record<string, (attack: SimAttackEval, leaderCode?: string | null) => number | boolean>

/**
 * A turn without a DON!! phase counts as nothing unused and nothing spent.
 */
const unusedDon = (turn: SimTurnTrace) => turn.donPhase?.donWasted ?? 0
const spentDon = (turn: SimTurnTrace) => turn.donPhase?.donSpent ?? 0

/** What one turn of one side adds to each total; `true` adds 1. */
const TURN_TOTALS = {
  sideTurns: () => 1,
  handSize: (turn) => turn.endOfTurn.handSize,
  donAvailable: (turn) => turn.totalDon,
  // Serves as the divisor for DON!! averages, so that turns without the phase don't lower them.
  donPhases: (turn) => turn.donPhase !== undefined,
  donSpent: spentDon,
  donUnused: unusedDon,
  // Late means from turn 4 on. `lateDonSpent` uses the same limit, so the sum and the count cover
  // the same turns.
  lateDonPhases: (turn) => turn.turn > 3 && turn.donPhase !== undefined,
  lateDonSpent: (turn) => (turn.turn > 3 ? spentDon(turn) : 0),
  // A single unused DON!! is tolerated. `wastedDon` has the same limit: 1 unused adds 0, but 3
  // unused add all 3.
  wastefulTurns: (turn) => unusedDon(turn) >= 2,
  wastedDon: (turn) => (unusedDon(turn) >= 2 ? unusedDon(turn) : 0),
  plays: (turn) => turn.selected !== null,
  // The first turn is left out, so a game's opening without attacks doesn't count.
  noAttackTurns: (turn) => turn.turn > 1 && turn.attackEvals.length === 0,
  // Includes each turn of `turnsWithoutCandidates`, which requires both conditions where this one
  // needs either.
  noPlayTurns: (turn) => !turn.selected || turn.candidates.length === 0,
  turnsWithoutCandidates: (turn) => !turn.selected && turn.candidates.length === 0,
} satisfies Record<string, (turn: SimTurnTrace) => number | boolean>

/**
 * These lists drive both the summary of a game and the sum over games, so a new entry in a table
 * is totalled without further changes. A name must not occur in both tables, or both would add to
 * the same total.
 */
const ATTACK_KEYS = Object.keys(ATTACK_TOTALS) as (keyof typeof ATTACK_TOTALS)[]
const TURN_KEYS = Object.keys(TURN_TOTALS) as (keyof typeof TURN_TOTALS)[]

export type GameTotals = Record<keyof typeof ATTACK_TOTALS | keyof typeof TURN_TOTALS, number>

export type GameSummary = Pick<SimGameResult, 'outcome' | 'winner' | 'turns' | 'finalLife'> & {
  totals: GameTotals
  mostLifeLostInTurn: number
  validatorRejections: number
  /** The reasons are in lower case. */
  issues: { kind: string; reason: string }[]
  /** Set if an attack in the loser's last turn was recognised as lethal, but did not resolve. */
  refusedLethal: { loser: BoardSide; turn: number } | null
}

/**
 * Goes through the trace once and adds each turn and each attack to one set of totals for both
 * sides. `leaders` is needed only for `attacksByLeader`.
 */
export function summarizeGame(game: SimGameResult, leaders: LeaderCodes = {}): GameSummary {
  const totals = zeros([...ATTACK_KEYS, ...TURN_KEYS])
  let mostLifeLostInTurn = 0
  for (const turn of game.trace) {
    // The total runs on through the game, so the damage of one turn is the difference: 2 before
    // and 5 after make 3.
    const damageBefore = totals.lifeDamage
    for (const key of TURN_KEYS) totals[key] += Number(TURN_TOTALS[key](turn))
    for (const attack of turn.attackEvals) {
      for (const key of ATTACK_KEYS)
        totals[key] += Number(ATTACK_TOTALS[key](attack, leaders[turn.activeSide]))
    }
    mostLifeLostInTurn = Math.max(mostLifeLostInTurn, totals.lifeDamage - damageBefore)
  }
  const { outcome, winner, turns, finalLife } = game
  return {
    outcome,
    winner,
    turns,
    finalLife,
    totals,
    mostLifeLostInTurn,
    validatorRejections: game.playAudit.illegalFiltered,
    issues: game.issues.map(({ kind, reason }) => ({ kind, reason: reason.toLowerCase() })),
    refusedLethal: findRefusedLethal(game),
  }
}

/**
 * Needs a winner, since a draw has no loser whose last turn could be examined.
 */
function findRefusedLethal({ winner, trace }: SimGameResult): GameSummary['refusedLethal'] {
  if (!winner) return null
  // Searches from the end, because the winner's own turn may follow the loser's last one.
  const last = trace.findLast(({ activeSide }) => activeSide !== winner)
  // One refused lethal attack is enough, even if other attacks of that turn resolved.
  if (!last?.attackEvals.some(({ lethalDetected, resolved }) => lethalDetected && !resolved)) return null
  return { loser: last.activeSide, turn: last.turn }
}

/**
 * Sums each total over the games. `mostLifeLostInTurn` is a maximum and therefore not among the
 * totals.
 */
export function addUp(games: readonly GameSummary[]): GameTotals {
  const totals = zeros([...ATTACK_KEYS, ...TURN_KEYS])
  for (const key of [...ATTACK_KEYS, ...TURN_KEYS]) totals[key] = sumOf(games, (game) => game.totals[key])
  return totals
}

/**
 * The prefix covers a deck-out of either side, such as `deck_out_player`.
 */
export const isDeckOut = ({ outcome }: GameSummary) => outcome.startsWith('deck_out')

/**
 * Counts by winner and by outcome independently, so a game won by the player counts both as a win
 * and under its kind of ending. A game without a winner appears only under its outcome.
 */
export function countEndings(games: readonly GameSummary[]) {
  return {
    playerWins: countWhere(games, ({ winner }) => winner === 'player'),
    enemyWins: countWhere(games, ({ winner }) => winner === 'enemy'),
    lifeZero: countWhere(games, ({ outcome }) => outcome.endsWith('_won')),
    deckOut: countWhere(games, isDeckOut),
    maxTurns: countWhere(games, ({ outcome }) => outcome === 'max_turns'),
    illegal: countWhere(games, ({ outcome }) => outcome === 'illegal_state'),
  }
}
