// Games written by hand, with only the fields that the statistics read.
import type { SimAttackEval } from '@/lib/dozad-test-runner/attacks/records'
import type { SimGameResult, SimTurnTrace } from '@/lib/dozad-test-runner/game-records'

/**
 * Lets a test give just part of a nested object. The parameter `Record` hides the built-in type of
 * that name here.
 */
type Loose<Record> = { [Field in keyof Record]?: Record[Field] | Partial<Record[Field]> }

/**
 * By default an attack on the Leader that resolves without a hit. Given fields replace the
 * defaults as a whole and aren't merged into them.
 */
export const attack = (fields: Loose<SimAttackEval> = {}) =>
  ({
    attackerCode: 'OP01-016',
    target: 'leader',
    resolved: true,
    attackWouldConnect: false,
    counterCardsConsumed: 0,
    ...fields,
  }) as SimAttackEval

/**
 * Turn 2 is past the first turn, but not yet a late one for the DON!! totals.
 */
export const turn = (fields: Loose<SimTurnTrace> = {}) =>
  ({
    turn: 2,
    activeSide: 'player',
    board: boardWith(40),
    totalDon: 4,
    candidates: [],
    selected: null,
    attackEvals: [],
    endOfTurn: { handSize: 5 },
    ...fields,
  }) as SimTurnTrace

export const boardWith = (deckCount: number) => ({ me: { lifeCount: 5, deckCount } }) as SimTurnTrace['board']

export const game = (fields: Loose<SimGameResult> = {}) =>
  ({
    outcome: 'player_won',
    winner: 'player',
    turns: 7,
    finalLife: { player: 2, enemy: 0 },
    finalDeck: { player: 0, enemy: 0 },
    issues: [],
    trace: [],
    openingHands: [],
    playAudit: { illegalFiltered: 0 },
    ...fields,
  }) as SimGameResult

/**
 * Evaluated on import, so it must stay below `game`. Tests share this object and must not change
 * it.
 */
export const DRAW = game({ outcome: 'max_turns', winner: null, turns: 25 })
