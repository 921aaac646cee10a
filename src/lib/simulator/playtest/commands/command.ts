import { EFFECT_COMMANDS } from '../effects/effect-commands'
import { runAiTurn } from '../opponent-turn/turn'
import type { Table } from '../table'
import { armAttacker, cancelAttacker, declareAttack, engageTarget } from './attack'
import { concede } from './concede'
import { drawN, mulligan, peekLife, shuffleDeck } from './deck'
import {
  dismissDeckLoadError,
  handleHubStart,
  loadDeckFromList,
  retryDeckLoad,
  startMatch,
} from './deck-loading'
import {
  activeAllDon,
  addDon,
  attachDon,
  detachDon,
  payCost,
  removeDon,
  resetDon,
  restAllDon,
  setDonState,
} from './don'
import { dropItem } from './drops'
import { closeResults, enemyTakeLife } from './end-of-match'
import { endTurnAndContinue, handlePlayerEndTurn, nextTurn } from './end-of-turn'
import { enemyPlayFromHand, enemyTrash } from './enemy-board'
import { playByType, playEvent, trashPlayedEvent } from './events'
import { moveCard, placeCard, replaceCard, replaceCharacter, toggleRest } from './moves'
import {
  askRefreshPhase,
  donPhase,
  drawPhase,
  refreshField,
  refreshPhase,
  setPhase,
  switchTurnOwner,
} from './phases'
import { submitPlayerDefense, toggleDefenseBlocker, toggleDefenseCounter } from './player-defense'
import { answerConfirm, cancelReplace } from './questions'
import { clearAuditLog, overrideRule } from './rules-gate'
import {
  clearAll,
  detectAndPlaceLeader,
  eraseSavedData,
  resetBoard,
  resetSide,
  setBoardSetting,
  setupLife,
} from './set-up'
import { deleteSnapshot, removeSnapshot, restoreSnapshot, saveSnapshot } from './snapshots'
import { clearBattleLog, enterLayout, openHub, setAppMode, setPreferences, setRoles, setView } from './view'

/** The commands that the page's controls send. */
const CONTROLS = {
  // Decks and set-up
  loadDeckFromList,
  startMatch,
  handleHubStart,
  retryDeckLoad,
  dismissDeckLoadError,
  detectAndPlaceLeader,
  setupLife,
  shuffleDeck,
  mulligan,
  setBoardSetting,
  resetBoard,
  clearAll,
  saveSnapshot,
  restoreSnapshot,
  deleteSnapshot,
  // The turn
  askRefreshPhase,
  refreshPhase,
  drawPhase,
  donPhase,
  setPhase,
  refreshField,
  handlePlayerEndTurn,
  nextTurn,
  switchTurnOwner,
  runAiTurn,
  // Cards
  drawN,
  peekLife,
  moveCard,
  playEvent,
  playByType,
  toggleRest,
  dropItem,
  enemyTrash,
  enemyPlayFromHand,
  // DON!!
  addDon,
  attachDon,
  detachDon,
  payCost,
  setDonState,
  removeDon,
  restAllDon,
  activeAllDon,
  resetDon,
  // Battle
  declareAttack,
  cancelAttacker,
  engageTarget,
  enemyTakeLife,
  concede,
  // Answers
  answerConfirm,
  replaceCharacter,
  cancelReplace,
  toggleDefenseBlocker,
  toggleDefenseCounter,
  submitPlayerDefense,
  closeResults,
  // The page
  setView,
  setPreferences,
  setAppMode,
  setRoles,
  enterLayout,
  openHub,
  clearBattleLog,
  clearAuditLog,
}

/** Commands that a confirmation, an "Override" or an effect runs once the player has answered. */
const FOLLOW_UPS = {
  overrideRule,
  armAttacker,
  placeCard,
  replaceCard,
  trashPlayedEvent,
  endTurnAndContinue,
  resetSide,
  eraseSavedData,
  removeSnapshot,
}

const COMMANDS = { ...CONTROLS, ...FOLLOW_UPS, ...EFFECT_COMMANDS }

type Handlers = typeof COMMANDS
type ArgumentsOf<Handler> = Handler extends (table: never, args: infer Args) => unknown
  ? unknown extends Args
    ? unknown
    : NonNullable<Args>
  : never

/** The name of one of the functions above with its arguments, as plain data. */
export type Command = {
  [Type in keyof Handlers]: { type: Type } & ArgumentsOf<Handlers[Type]>
}[keyof Handlers]

export function runCommand(table: Table, { type, ...args }: Command): void {
  const handler = COMMANDS[type] as (table: Table, args: unknown) => unknown
  handler(table, args)
}
