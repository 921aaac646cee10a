import type { ShopGame } from './games'

/** `userId` is null if the scheduler started the sync. */
export type SyncRequest = { setCode: string; url: string; userId: string | null }

/** A running sync. `attemptedAt` becomes the sync time of its tiles, price points and registry row. */
export type SyncRun = SyncRequest & { game: ShopGame; attemptedAt: string }

export const NO_COUNTS = {
  /** Tiles on the page, duplicates included. */
  cardsFound: 0,
  /** Rows that are current after the run: written, or found unchanged. */
  imported: 0,
  unmatched: 0,
  /** Rows that the database rejected. */
  failed: 0,
  duplicatesSkipped: 0,
  sectionsDetected: [] as string[],
  variantRowsPreserved: 0,
  distinctCardCodes: 0,
  widgetRowsSkipped: 0,
  validReprintRows: 0,
}

export type SyncCounts = typeof NO_COUNTS

/** `error` is set only if `ok` is false. */
export type SetSyncResult = SyncCounts & { ok: boolean; error?: string; elapsedMs: number }
