import { readAll, readAllByIds } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { inChunks } from '@/lib/base/in-chunks'
import type { ShopGame } from './games'
import type { SyncRun } from './sync-run'
import type { StoredTile, TileChanges, TileRow } from './tile-changes'

const WRITE_CHUNK = 200

/**
 * Typed as Gundam's table: the types cannot express that the two tables name their code column differently.
 */
const pricesOf = (game: ShopGame) => supabaseAdmin.from(game.pricesTable as 'gundam_yuyutei_prices')
const codeColumnOf = (game: ShopGame) => game.codeColumn as 'card_code'

/** Returns which of the codes are in our catalogue, or all of them for a game without one. */
export async function readMatchedCodes({ catalogueTable }: ShopGame, codes: string[]): Promise<Set<string>> {
  if (!catalogueTable) return new Set(codes)
  const cards = await readAllByIds(codes, (some) =>
    supabaseAdmin.from(catalogueTable).select('code').in('code', some).order('code'),
  )
  return new Set(cards.map((card) => card.code))
}

export async function readStoredTiles({ game, url }: SyncRun): Promise<StoredTile[]> {
  const rows = await readAll(() => pricesOf(game).select('*').eq('source_url', url).order('id'))
  return rows.map((row) => ({ ...row, code: row[codeColumnOf(game)] }) as StoredTile)
}

/** Writes new and changed tiles. If a write fails, it is counted, and the others continue. */
export async function writeTiles(run: SyncRun, { added, changed }: TileChanges) {
  const { game, attemptedAt } = run
  let inserted = 0
  let updated = 0
  for (const chunk of inChunks(added, WRITE_CHUNK)) {
    const rows = chunk.map(({ code, content, ...place }) => ({
      ...({ [game.codeColumn]: code } as { card_code: string }),
      ...place,
      ...content,
      set_code: run.setCode,
      source_url: run.url,
      last_synced_at: attemptedAt,
    }))
    // An upsert, since another sync of this page may have inserted these tiles after they were read.
    const { error } = await pricesOf(game).upsert(rows, {
      onConflict: `source_url,${game.codeColumn},rarity_section,yuyutei_variant_index`,
    })
    if (error) console.error(`${game.logPrefix} insert chunk failed`, error.message)
    else inserted += chunk.length
  }
  for (const { id, content } of changed) {
    const { error } = await pricesOf(game)
      .update({ ...content, last_synced_at: attemptedAt })
      .eq('id', id)
    if (error) console.error(`${game.logPrefix} update row failed`, error.message)
    else updated++
  }
  return { inserted, updated, failed: added.length + changed.length - inserted - updated }
}

/** Deletes tiles and returns how many were deleted. The next sync retries the others. */
export async function deleteTiles({ game }: SyncRun, ids: readonly string[]): Promise<number> {
  let deleted = 0
  for (const chunk of inChunks(ids, WRITE_CHUNK)) {
    const { error } = await pricesOf(game).delete().in('id', chunk)
    if (error) console.error(`${game.logPrefix} delete chunk failed`, error.message)
    else deleted += chunk.length
  }
  return deleted
}

/** Adds a history entry for each tile with a price, even if the price hasn't changed. */
export async function appendHistory({ game, url, attemptedAt }: SyncRun, rows: readonly TileRow[]) {
  if (!game.historyTable) return
  const points = rows
    .map((row) => ({
      captured_at: attemptedAt,
      source_url: url,
      card_id: row.code,
      card_code: row.code,
      rarity_section: row.rarity_section,
      variant_index: row.yuyutei_variant_index,
      price_yen: row.content.price_jpy ?? 0,
    }))
    .filter((point) => point.price_yen > 0)
  for (const chunk of inChunks(points, WRITE_CHUNK)) {
    const { error } = await supabaseAdmin.from(game.historyTable).insert(chunk)
    if (error) console.error(`${game.logPrefix} history insert failed`, error.message)
  }
}
