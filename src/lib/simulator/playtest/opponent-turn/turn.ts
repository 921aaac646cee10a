import type { PhaseKey } from '@/data/starter-decks'
import { leavePlayerTurn } from '../commands/close-turn'
import { fetchLookups, mergeLookups } from '../commands/load-stages'
import { interruptGame } from '../commands/questions'
import { act, type Sequence } from '../sequence'
import type { PlaytestState } from '../state'
import { boardOf, logBattle, notify, type Table, writeConsole } from '../table'
import { playAttacks } from './attacks'
import type { AiTurn } from './audits'
import { auditEmptyCombat } from './combat-audit'
import { allocateDon } from './don-allocation'
import { endEnemyTurn, handBack } from './end-phase'
import { playMainPhase } from './main-phase'
import { playOpeningPhases } from './opening-phases'

type Start = {
  /** The control that ended the player's turn. */
  source?: string
  /** Makes the turn wait for the decks' card data, which is missing after a reload. */
  needsCards?: boolean
}

/** Starts the computer's turn, or resumes an interrupted one without drawing or adding DON!! again. */
export function runAiTurn(table: Table, { source, needsCards }: Start): void {
  if (table.state.aiThinking) return
  if (!boardOf(table, 'enemy').leader) {
    notify(table, 'warning', 'Load an enemy deck and set its Leader first.')
    return
  }
  if (table.state.turnOwner === 'player') leavePlayerTurn(table)
  const reached = interruptedPhase(table.state)
  table.set({
    turnOwner: 'enemy',
    aiThinking: true,
    aiCurrentPhase: reached ?? 'refresh',
    aiDecisionTrail: [],
    attackerSel: null,
  })
  const { aiProfile: profile, aiStyle: style } = table.state.preferences
  const turn = { profile, style, legalActionsConsidered: 0, illegalActionsFiltered: 0 }
  const play = needsCards ? playWithCards(turn, reached) : playTurn(turn, reached)
  table.emit({ kind: 'sequence', sequence: playGuarded(play, source) })
}

/**
 * Ends the computer's turn early when the player concedes: no attack follows, and the turn passes to the
 * player.
 */
export function breakOffAiTurn(table: Table): void {
  const { tally } = table.state
  interruptGame(table)
  table.set({ tally, aiThinking: true })
  table.emit({ kind: 'sequence', sequence: playGuarded(endTurn(), undefined) })
}

function* endTurn(): Sequence {
  yield* act(endEnemyTurn)
  yield* handBack()
}

/**
 * Returns the phase in which the computer's turn was interrupted, or `null` if it wasn't. Only the computer's
 * turn takes the enemy through its phases: if the player plays both sides, the phase stays `end`.
 */
export function interruptedPhase({
  turnOwner,
  boards,
}: Pick<PlaytestState, 'turnOwner' | 'boards'>): PhaseKey | null {
  const { leader, turn, phase } = boards.enemy
  return turnOwner === 'enemy' && leader && turn > 0 && phase !== 'end' ? phase : null
}

function* playGuarded(turn: Sequence, source: string | undefined): Sequence {
  try {
    yield* turn
  } catch (error) {
    yield* act((table) => {
      writeConsole(table, 'error', error)
      notify(table, 'error', 'AI turn failed — check console.')
    })
  }
  yield* act((table) => {
    table.set({ aiThinking: false, aiCurrentPhase: null, isUnderAttack: false })
    if (source) table.set({ lastAutoAiDispatch: `called: completed (${source})` })
  })
}

function* playWithCards(turn: AiTurn, reached: PhaseKey | null): Sequence {
  const { player, enemy } = yield* act(({ state }) => state.boards)
  const found = yield* fetchLookups([player.deckList, enemy.deckList], 'playtable:resume')
  yield* act((table) => mergeLookups(table, found))
  yield* playTurn(turn, reached)
}

function* playTurn(turn: AiTurn, reached: PhaseKey | null): Sequence {
  if (reached !== 'main') yield* playOpeningPhases(reached)
  yield* playMainPhase(turn, { isResumed: reached === 'main' })
  yield* allocateDon(turn)
  const combat = yield* playAttacks(turn)
  if (combat.declared === 0) yield* auditEmptyCombat(combat)
  yield* act((table) => {
    const counts = `Legal actions considered: ${turn.legalActionsConsidered} · Illegal actions filtered: ${turn.illegalActionsFiltered}`
    logBattle(table, counts, 'phase', 'enemy')
  })
  yield* endTurn()
}
