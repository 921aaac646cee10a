/*
 * Builds the buttons for the enemy's side in two steps: a selector reduces the state to booleans,
 * and the list is made from those booleans alone. Buttons that need a card to act on are disabled
 * when there is none, whereas the admin reset is left out entirely in play mode.
 */
import { countDons, isAdminMode, isMatchStarted } from '../selectors'
import type { PlaytestState } from '../state'
import { type Control, offered, openLoader } from './control'
import { listSetUpControls } from './page-controls'

const side = 'enemy'

export function selectEnemyFacts(state: PlaytestState) {
  const { deck, hand, life, dons } = state.boards.enemy
  // With 3 active of 5, both DON flags below are true; with 0 of 0 both are false, which disables
  // both buttons.
  const { active, total } = countDons(dons)
  return {
    adminMode: isAdminMode(state),
    matchStarted: isMatchStarted(state),
    hasDeck: deck.length > 0,
    hasHand: hand.length > 0,
    hasLife: life.length > 0,
    hasActiveDon: active > 0,
    hasSpentDon: active < total,
  }
}

/** Returns the controls with which the player plays the enemy's side. */
export function listEnemyControls(facts: ReturnType<typeof selectEnemyFacts>): Control[] {
  return offered<Control>([
    { label: 'Load Enemy', command: openLoader(side) },
    ...listSetUpControls(side, facts),
    { label: 'Take Life', disabled: !facts.hasLife, command: { type: 'enemyTakeLife' } },
    { label: '+2 DON', command: { type: 'addDon', side, n: 2 } },
    { label: '+1 DON', command: { type: 'addDon', side, n: 1 } },
    { label: 'Rest DON', disabled: !facts.hasActiveDon, command: { type: 'restAllDon', side } },
    { label: 'Active DON', disabled: !facts.hasSpentDon, command: { type: 'activeAllDon', side } },
    { label: 'Refresh All', command: { type: 'refreshField', side } },
    facts.adminMode && { label: 'Reset', tone: 'danger', command: { type: 'resetBoard', side } },
  ])
}
