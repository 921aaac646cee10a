import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { asRecords, type JsonRecord, pickNum } from '../lenient-readers'
import { fetchCardsPage } from '../scrydex/client.server'
import type { ScrydexGame } from '../scrydex/game'
import type { JobPatch } from '../scrydex/jobs.server'
import { requireCompletePage } from '../scrydex/missing-cards.server'
import { type PassColumns, type SetCursor, toStored } from './pass-columns'
import { type Candidate, identityOf, type PageFacts } from './pass-results'
import { choosePage, moveCursor, positionAfterPage } from './pass-rules'

/** What differs between the three price passes. */
export type PricePass = {
  name: 'priority' | 'older' | 'riftbound'
  game: ScrydexGame
  columns: PassColumns
  /** Included in every record that the pass saves. */
  label: { lane?: string }
  /**
   * How many cards of an overlong page to use: as many as requested, or as many as the card budget allows.
   */
  cardsKept: 'asked' | 'budget'
  writePrices: (cards: JsonRecord[], expansionId: string) => Promise<{ pricesImported: number }>
}

type PageOptions = {
  cardsLeft: number
  jobType?: string
  /** Called before the prices are saved, since the credit is spent even if saving fails. */
  onAnswer?: (cardsKept: number) => void
}

/** Saves the prices on a set's next page and advances its cursor. After a failure, the cursor stays. */
export async function refreshNextPage(
  pass: PricePass,
  set: Candidate,
  { cardsLeft, jobType = pass.columns.jobType, onAnswer }: PageOptions,
): Promise<PageFacts> {
  const expansionId = set.expansion_id
  const place = choosePage(set, cardsLeft)
  const { page, asked } = place
  const { body } = await fetchCardsPage(pass.game, 'prices', { expansionId, page, pageSize: asked })
  const returned = asRecords([body.data, body.results].find(Array.isArray))
  const cards = returned.slice(0, pass.cardsKept === 'asked' ? asked : cardsLeft)
  onAnswer?.(cards.length)

  const { pricesImported } = await pass.writePrices(cards, expansionId)
  const answeredTotal = pickNum(body.total_count ?? body.totalCount ?? body.total) ?? 0
  let total = answeredTotal > 0 ? answeredTotal : set.auto_price_total_count || null
  let warning: string | null = null
  // Only empty pages are checked: after a short one, the missing cards are requested again in smaller pages.
  if (returned.length === 0) {
    const request = { expansionId, page, pageSize: asked }
    const answer = { body: { total_count: total }, returned: 0 }
    const source = await requireCompletePage(pass.game, jobType, request, answer)
    total = source.expected || null
    warning = source.warning
  }
  const turned = positionAfterPage({ ...place, returned: returned.length, total })
  const now = new Date().toISOString()
  await writeCursor(pass, expansionId, {
    ...moveCursor(set, turned),
    last_auto_price_sync_at: now,
    auto_price_cursor_updated_at: now,
  })
  return { ...turned, cards_processed: cards.length, prices_updated: pricesImported, requests: 1, warning }
}

/** Saves a set's cursor. An error is only logged: then the next pass reads the same page again. */
export async function writeCursor(
  { game, columns }: PricePass,
  expansionId: string,
  cursor: Partial<SetCursor>,
) {
  const { error } = await supabaseAdmin
    .from(`${game.key}_scrydex_expansions` as 'pokemon_scrydex_expansions')
    .update(toStored(cursor, columns))
    .eq('expansion_id', expansionId)
  if (error) console.error(`[sync-automation] the cursor of ${expansionId} was not moved: ${error.message}`)
}

/** Returns the columns for a refreshed page's job row. */
export function describePageJob(set: Candidate, page: PageFacts, summary: JsonRecord): JobPatch {
  const { expansion_id, name, ...identity } = identityOf(set)
  return {
    cards_found: page.cards_processed,
    cards_imported: page.cards_processed,
    prices_imported: page.prices_updated,
    credits_estimated: 1,
    error_message: page.warning,
    raw_summary: { expansion: expansion_id, expansion_name: name, ...identity, ...page, ...summary },
  }
}
