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
  table.set({
    turnOwner: 'enemy',
    aiThinking: true,
    aiCurrentPhase: 'refresh',
    aiDecisionTrail: [],
    attackerSel: null,
  })
  const { aiProfile: profile, aiStyle: style } = table.state.preferences
  const turn = { profile, style, legalActionsConsidered: 0, illegalActionsFiltered: 0 }
  table.emit({ kind: 'sequence', sequence: playGuarded(turn, source) })
}

function* playGuarded(turn: AiTurn, source: string | undefined): Sequence {
  try {
    yield* playTurn(turn)
  } catch (error) {
    yield* act((table) => {
      writeConsole(table, 'error', error)
      notify(table, 'error', 'AI turn failed — check console.')
    })
  }
  yield* act((table) => {
    table.set({ aiThinking: false, aiCurrentPhase: null })
    if (source) table.set({ lastAutoAiDispatch: `called: completed (${source})` })
  })
}

function* playTurn(turn: AiTurn): Sequence {
  yield* playOpeningPhases()
  yield* playMainPhase(turn)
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
