/*
 * Turns a slice of games into table rows, one per game, and inserts them in a single call. A
 * database error is logged and returned as `ok: false` instead of being thrown, so callers have to
 * check `ok`.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import type { TraceBatch } from './trace-schema'

export async function storeTraces({ batchId, matchupLabel, runnerVersion, games }: TraceBatch) {
  const rows = games.map((game) => ({
    batch_id: batchId,
    game_index: game.gameIndex,
    matchup_label: matchupLabel ?? null,
    player_first: game.playerFirst,
    winner: game.winner,
    outcome: game.outcome,
    total_turns: game.totalTurns,
    runner_version: runnerVersion,
    turns: game.turns,
    final_state: game.finalState,
  }))
  const { count, error } = await supabaseAdmin.from('ai_game_traces').insert(rows, { count: 'exact' })
  if (error) {
    console.error('[persistAiGameTraces] insert failed', error)
    return { ok: false as const, inserted: 0, error: error.message }
  }
  // `count` may be null, and then the number of rows sent is reported.
  return { ok: true as const, inserted: count ?? rows.length, batchId }
}
