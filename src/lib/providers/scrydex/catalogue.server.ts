/*
 * Copies a game's expansion list from the provider page by page, stores each page before
 * requesting the next, and lists what is stored. The import runs inside a job row, so an error
 * that stops the paging is saved there and rethrown, while pages stored earlier stay.
 */
import { readAll } from '@/lib/backend/read-all'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { fetchExpansionsPage, isDryRun } from './client.server'
import { resolveSourcePageState } from './cursor'
import type { GameKey, ScrydexGame } from './game'
import { runJob } from './jobs.server'
import { upsertExpansions } from './store.server'

const PAGE_SIZE = 100

/** Imports all expansions of a game. `pages` includes an empty last page, which costs a credit, too. */
export async function importExpansionPages(game: ScrydexGame) {
  let imported = 0
  let pages = 0
  // The counter goes up before each request, so it is both the page requested and, at the end, the
  // number of requests reported as credits.
  while (pages < game.cataloguePages) {
    const { body, items } = await fetchExpansionsPage(game, ++pages, PAGE_SIZE)
    imported += await upsertExpansions(game, items)
    const source = resolveSourcePageState(body, pages, PAGE_SIZE, items.length)
    // An empty page is only accepted once the total is reached. With a total of 250, an empty page
    // 2 throws "150 of 250 expansions missing", while an empty page 4 ends the loop.
    if (items.length === 0 && source.lacking > 0) {
      throw new Error(`${source.unread} of ${source.expected} expansions missing from page ${pages} on`)
    }
    // A full page never ends the import, even if it reaches the total: with exactly 200
    // expansions, page 3 is requested and comes back empty.
    if (items.length < source.actualPageSize && source.done) break
  }
  return { imported, pages }
}

type StampedGame = ScrydexGame<Exclude<GameKey, 'pokemon'>>

/** Imports a game's expansions. Pokémon has its own function, whose dry run adds sample expansions. */
export function syncExpansions(game: StampedGame, input: { dryRun: boolean }) {
  const dryRun = isDryRun(input.dryRun)
  return runJob(game, { jobType: 'expansions', dryRun }, async () => {
    const { imported, pages } = dryRun ? { imported: 0, pages: 0 } : await importExpansionPages(game)
    const job = dryRun
      ? { credits_estimated: 1, raw_summary: { dryRun } }
      : {
          cards_found: imported,
          cards_imported: imported,
          credits_estimated: pages,
          raw_summary: { pages, imported },
        }
    return { job, result: { ok: true, dryRun, imported, pages } }
  })
}

export const listExpansions = ({ key }: StampedGame) =>
  readAll(() =>
    supabaseAdmin
      .from(`${key}_scrydex_expansions` as 'lorcana_scrydex_expansions')
      .select(
        'expansion_id, name, code, type, release_date, total, printed_total, language, language_code, last_synced_at, last_attempted_sync_at, last_error',
      )
      .order('release_date', { ascending: false, nullsFirst: false })
      .order('expansion_id'),
  )
