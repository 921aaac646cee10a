import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import type { PageRequest, ScrydexResponse } from './client.server'
import { resolveSourcePageState } from './cursor'
import type { ScrydexGame } from './game'
import { jobsOf } from './jobs.server'

/**
 * How many runs in a row fail because the provider omits cards, before the next one continues without them.
 */
const MOST_STOPS = 2

/** Returns the start of every message about missing cards, which `MISSING` recognises. */
const describeMissing = (missing: number, expected: number) => `${missing} of ${expected} cards missing`
const MISSING = /^\d+ of \d+ cards missing/

type Target = { jobType: string; expansionId: string }

/**
 * Returns how far a page gets in its set. If cards are missing from the page, this throws, so that the next
 * run requests it again. If that hasn't helped, the page is accepted with a `warning`. `missing` counts the
 * cards that the import has skipped so far. On the last page, `warning` mentions them.
 */
export async function requireCompletePage(
  game: ScrydexGame,
  jobType: string,
  { expansionId, page, pageSize }: PageRequest,
  { body, returned, missing = 0 }: Pick<ScrydexResponse, 'body'> & { returned: number; missing?: number },
) {
  const { expected: cardCount } = await readCardCounts(game, expansionId)
  const source = resolveSourcePageState(body, page, pageSize, returned, cardCount)
  if (source.lacking === 0) {
    const warning = source.done && missing > 0 ? describeMissing(missing, source.expected) : null
    return { ...source, missing, warning }
  }
  const unread = `${describeMissing(source.unread, source.expected)} from page ${page} on`
  const warning = await stopForMissing(game, { jobType, expansionId }, unread)
  return { ...source, missing: missing + source.lacking, warning }
}

/**
 * Throws if a run over a whole set received too few cards, so that the next run requests them again. If that
 * hasn't helped, returns a warning instead.
 */
export async function requireCompleteSet(
  game: ScrydexGame,
  target: Target,
  { cardsReceived, totalCount }: { cardsReceived: number; totalCount: number | null },
) {
  const expected = totalCount || (await readCardCounts(game, target.expansionId)).expected || 0
  if (cardsReceived >= expected) return null
  return stopForMissing(game, target, describeMissing(expected - cardsReceived, expected))
}

async function stopForMissing(game: ScrydexGame, target: Target, missing: string) {
  const { data: lastJobs } = await finishedJobs(game, target).limit(MOST_STOPS).throwOnError()
  const stops = lastJobs.filter((job) => MISSING.test(job.error_message ?? '')).length
  if (stops < MOST_STOPS && !(await wasPassedOver(game, target, missing))) {
    throw new Error(`${missing}. The next run asks for them again.`)
  }
  return missing
}

/**
 * Returns whether an import has already continued without these cards. Some sets never reach their total, and
 * would otherwise stop every round of price imports.
 */
async function wasPassedOver(game: ScrydexGame, target: Target, missing: string) {
  const { data: jobs } = await finishedJobs(game, target)
    .eq('status', 'success')
    .like('error_message', `${MISSING.exec(missing)}%`)
    .limit(1)
    .throwOnError()
  return jobs.length > 0
}

const finishedJobs = (game: ScrydexGame, { jobType, expansionId }: Target) =>
  jobsOf(game)
    .select('error_message')
    .match({ expansion_id: expansionId, job_type: jobType, dry_run: false })
    .not('finished_at', 'is', null)
    .order('finished_at', { ascending: false })

/** Describes the cards that a finished import has left out, if any. */
export async function findMissingCards(game: ScrydexGame, expansionId: string) {
  const { expected, synced } = await readCardCounts(game, expansionId)
  return expected !== null && synced < expected ? describeMissing(expected - synced, expected) : null
}

async function readCardCounts({ key }: ScrydexGame, expansionId: string) {
  const { data } = await supabaseAdmin
    .from(`${key}_scrydex_coverage` as 'op_en_scrydex_coverage')
    .select('expected_card_count, synced_card_count')
    .eq('expansion_id', expansionId)
    .maybeSingle()
    .throwOnError()
  return { expected: data?.expected_card_count ?? null, synced: data?.synced_card_count ?? 0 }
}
