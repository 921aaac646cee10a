import { browserList, browserStore } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import type { BoardSide } from '@/lib/dozad-rules'
import { migrateBoard } from './migrate-board'
import { readPreferences, writePreferences } from './preferences'
import type { BoardSnapshot, PlaytestState } from './state'

export const STATE_KEY = 'holvane.opPlaytest.board.v1'
export const ENEMY_STATE_KEY = 'holvane.opPlaytest.enemyBoard.v1'
export const MATCH_META_KEY = 'holvane.opPlaytest.matchMeta.v1'
export const SNAPS_KEY = 'holvane.opPlaytest.snapshots.v1'

type MatchMeta = { turnOwner: BoardSide; revealEnemyHand: boolean }

const boardStores = {
  player: browserStore<unknown>(STATE_KEY, () => null, isRecord),
  enemy: browserStore<unknown>(ENEMY_STATE_KEY, () => null, isRecord),
}
const metaStore = browserStore<Partial<MatchMeta>>(MATCH_META_KEY, () => ({}), isRecord)
const snapshotStore = browserList<BoardSnapshot>(
  SNAPS_KEY,
  (stored) => isRecord(stored) && typeof stored.id === 'string' && typeof stored.label === 'string',
)

export type SavedVisit = MatchMeta & Pick<PlaytestState, 'boards' | 'snapshots' | 'preferences'>

export function readSavedVisit(nextId: () => string): SavedVisit {
  const meta = metaStore.read()
  return {
    boards: {
      player: migrateBoard(boardStores.player.read(), nextId),
      enemy: migrateBoard(boardStores.enemy.read(), nextId),
    },
    turnOwner: meta.turnOwner === 'enemy' ? 'enemy' : 'player',
    revealEnemyHand: meta.revealEnemyHand === true,
    snapshots: snapshotStore.read().map((saved) => ({ ...saved, board: migrateBoard(saved.board, nextId) })),
    preferences: readPreferences(),
  }
}

/** Writes what a command changed. A full or blocked storage is no reason to stop a game. */
export function saveChanges(before: PlaytestState, after: PlaytestState): void {
  if (!after.hydrated) return
  const isStart = !before.hydrated
  for (const side of ['player', 'enemy'] as const) {
    if (after.boards[side] !== before.boards[side]) boardStores[side].tryWrite(after.boards[side])
  }
  const { turnOwner, view } = after
  if (isStart || turnOwner !== before.turnOwner || view.revealEnemyHand !== before.view.revealEnemyHand) {
    metaStore.tryWrite({ turnOwner, revealEnemyHand: view.revealEnemyHand })
  }
  if (!isStart && after.snapshots !== before.snapshots) snapshotStore.tryWrite(after.snapshots)
  if (after.preferences !== before.preferences) {
    writePreferences(after.preferences, isStart ? readPreferences() : before.preferences, isStart)
  }
}
