import { browserList, browserStore, browserText } from '@/lib/base/browser-store'
import { isRecord } from '@/lib/base/own-keys'
import { MAX_SNAPS } from './commands/snapshots'
import { migrateBoard } from './migrate-board'
import { readPreferences, writePreferences } from './preferences'
import { type BoardSnapshot, IDLE_GAME_STATE, type PlaytestState } from './state'

export const STATE_KEY = 'holvane.opPlaytest.board.v1'
export const ENEMY_STATE_KEY = 'holvane.opPlaytest.enemyBoard.v1'
export const MATCH_META_KEY = 'holvane.opPlaytest.matchMeta.v1'
export const SNAPS_KEY = 'holvane.opPlaytest.snapshots.v1'

type MatchMeta = Pick<PlaytestState, 'turnOwner' | 'matchInfo' | 'tally'> & {
  revealEnemyHand: boolean
}

const boardStores = {
  player: browserStore<unknown>(STATE_KEY, () => null, isRecord),
  enemy: browserStore<unknown>(ENEMY_STATE_KEY, () => null, isRecord),
}
const metaStore = browserStore<Partial<MatchMeta>>(MATCH_META_KEY, () => ({}), isRecord)
/** The same three storage entries as raw text. */
const matchTexts = [STATE_KEY, ENEMY_STATE_KEY, MATCH_META_KEY].map((key) => browserText(key))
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
    matchInfo: isRecord(meta.matchInfo) ? meta.matchInfo : null,
    tally: { ...IDLE_GAME_STATE.tally, ...meta.tally },
    revealEnemyHand: meta.revealEnemyHand === true,
    snapshots: snapshotStore.read().map((saved) => ({ ...saved, board: migrateBoard(saved.board, nextId) })),
    preferences: readPreferences(),
  }
}

/**
 * Saves the match completely or not at all: one board without the other would be a state that never existed.
 * `before` is the last saved state. Returns whether the match is saved.
 */
export function saveMatch(before: PlaytestState, after: PlaytestState): boolean {
  const writes = after.hydrated ? listWrites(before, after) : []
  if (writes.length === 0) return true
  const texts = matchTexts.map((store) => store.read())
  const isKept = writes.every((write) => write())
  if (!isKept) {
    for (const [place, store] of matchTexts.entries()) {
      const text = texts[place]
      if (text) store.tryWrite(text)
      else store.remove()
    }
  }
  return isKept
}

function listWrites(before: PlaytestState, after: PlaytestState): (() => boolean)[] {
  const [old, meta] = [metaOf(before), metaOf(after)]
  const hasChanged = (Object.keys(meta) as (keyof MatchMeta)[]).some((name) => meta[name] !== old[name])
  if (before.hydrated && !hasChanged && after.boards === before.boards) return []
  // Writes all of it, since the saved match may be another tab's.
  return [
    () => boardStores.player.tryWrite(after.boards.player),
    () => boardStores.enemy.tryWrite(after.boards.enemy),
    () => metaStore.tryWrite(meta),
  ]
}

const metaOf = ({ turnOwner, matchInfo, tally, view }: PlaytestState): MatchMeta => ({
  turnOwner,
  matchInfo,
  tally,
  revealEnemyHand: view.revealEnemyHand,
})

export function saveSettings(before: PlaytestState, after: PlaytestState): void {
  if (!after.hydrated) return
  const isStart = !before.hydrated
  if (!isStart && after.snapshots !== before.snapshots) {
    // Another tab may have saved snapshots that this one doesn't know.
    const known = new Set(before.snapshots.map(({ id }) => id))
    const others = snapshotStore.read().filter(({ id }) => !known.has(id))
    snapshotStore.tryWrite([...after.snapshots, ...others].slice(0, MAX_SNAPS))
  }
  if (after.preferences !== before.preferences) {
    writePreferences(after.preferences, isStart ? readPreferences() : before.preferences, isStart)
  }
}
