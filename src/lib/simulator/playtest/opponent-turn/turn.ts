import type { PhaseKey } from '@/data/starter-decks'
import { fetchLookups, mergeLookups } from '../commands/load-stages'
import { act, type Sequence } from '../sequence'
import { boardOf, logBattle, notify, type Table, writeConsole } from '../table'
import { playAttacks } from './attacks'
import type { AiTurn } from './audits'
import { auditEmptyCombat } from './combat-audit'
import { allocateDon } from './don-allocation'
import { endEnemyTurn, handBack } from './end-phase'
import { playMainPhase } from './main-phase'
import { playOpeningPhases } from './opening-phases'

/** Starts the computer's turn. `source` names the control that ended the player's. */
export function runAiTurn(table: Table, { source }: { source?: string }): void {
  if (table.state.aiThinking) return
  if (!boardOf(table, 'enemy').leader) {
    notify(table, 'warning', 'Load an enemy deck and set its Leader first.')
    return
  }
  beginTurn(table, 'refresh', (turn) => playGuarded(playTurn(turn), source))
}

/** Goes on with a turn that a reload cut off, after the phase that the enemy's board shows. */
export function resumeAiTurn(table: Table): void {
  const { phase } = boardOf(table, 'enemy')
  beginTurn(table, phase, (turn) => playGuarded(resumeTurn(turn, phase)))
}

function beginTurn(table: Table, aiCurrentPhase: PhaseKey, play: (turn: AiTurn) => Sequence): void {
  table.set({
    turnOwner: 'enemy',
    aiThinking: true,
    aiCurrentPhase,
    aiDecisionTrail: [],
    attackerSel: null,
  })
  const { aiProfile: profile, aiStyle: style } = table.state.preferences
  const turn = { profile, style, legalActionsConsidered: 0, illegalActionsFiltered: 0 }
  table.emit({ kind: 'sequence', sequence: play(turn) })
}

function* playGuarded(turn: Sequence, source?: string): Sequence {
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

function* resumeTurn(turn: AiTurn, reached: PhaseKey): Sequence {
  const { player, enemy } = yield* act(({ state }) => state.boards)
  const found = yield* fetchLookups([player.deckList, enemy.deckList], 'playtable:resume')
  yield* act((table) => mergeLookups(table, found))
  yield* playTurn(turn, reached)
}

function* playTurn(turn: AiTurn, reached?: PhaseKey): Sequence {
  if (reached !== 'main') yield* playOpeningPhases(reached)
  yield* playMainPhase(turn, { isResumed: reached === 'main' })
  yield* allocateDon(turn)
  const combat = yield* playAttacks(turn)
  if (combat.declared === 0) yield* auditEmptyCombat(combat)
  yield* act((table) => {
    const counts = `Legal actions considered: ${turn.legalActionsConsidered} · Illegal actions filtered: ${turn.illegalActionsFiltered}`
    logBattle(table, counts, 'phase', 'enemy')
    endEnemyTurn(table)
  })
  yield* handBack()
}
