/*
 * Scans a batch of decks and keeps the reports in a Supabase table, from which it also lists and
 * deletes them. The scan job looks up one deck at a time, builds a single report from all of them,
 * hands it over through `onReport`, and then saves it. The job's own result is only the notice
 * about saving, so the report itself travels by the callback alone.
 */
import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { failure, type Job, type Notice, success } from '@/lib/audits/frame/audit'
import { supabase } from '@/lib/backend/supabase'
import { resolveDeck } from '@/lib/one-piece-cards'
import type { BatchDeck } from './batch-text'
import { buildMetaReport, type LookedUpDeck, type MetaCoverageReport } from './meta-report'

export const reportHistoryQuery = () =>
  queryOptions({
    queryKey: ['meta-coverage-history'],
    async queryFn() {
      const { data } = await supabase
        .from('meta_coverage_reports')
        .select()
        .order('created_at', { ascending: false })
        .limit(50)
        .throwOnError()
      return data
    },
  })

export async function deleteReport(id: string) {
  const { data } = await supabase
    .from('meta_coverage_reports')
    .delete()
    .eq('id', id)
    .select('id')
    .throwOnError()
  // A delete that matches no row is not an error for Supabase, so only the returned ids show
  // whether a row went.
  if (data.length === 0)
    throw new Error('The report was not deleted: it is gone already, or you may not delete it.')
}

type BatchOptions = {
  decks: BatchDeck[]
  batchName: string
  queryClient: QueryClient
  /** Called with null at the start, and with the report before it is saved, in case saving fails. */
  onReport: (report: MetaCoverageReport | null) => void
}

export const batchScan: Job<BatchOptions, Notice, Notice> = {
  button: { label: 'Run Meta Coverage Scan', busy: 'Scanning…' },
  async load({ decks, batchName, queryClient, onReport }, run) {
    onReport(null)
    const batch: LookedUpDeck[] = []
    for (const deck of decks) {
      const { lookups } = await resolveDeck(deck.cardCodes, {
        source: 'meta-coverage-lab',
        deckName: deck.name,
      })
      batch.push({ deck, lookups })
      // With three decks, the progress goes 33, 67, 100.
      run.setProgress(Math.round((batch.length / decks.length) * 100))
      // Lets the page respond between decks and throws once the panel is left, which ends the loop
      // before a report is built or saved.
      await run.pause()
    }
    const report = buildMetaReport(batch, batchName, new Date())
    onReport(report)
    return saveToHistory(report, queryClient)
  },
  build: (outcome) => outcome,
  toast: (outcome) => outcome,
  failureText: (message) => `Scan failed: ${message}`,
}

async function saveToHistory(report: MetaCoverageReport, queryClient: QueryClient): Promise<Notice> {
  const { error } = await supabase.from('meta_coverage_reports').insert({
    batch_name: report.batchName,
    deck_count: report.decks.length,
    avg_coverage_pct: report.avgCoverage,
    lowest_confidence_deck: report.lowestConfidenceDeck,
    top_unsupported_card: report.topUnsupportedCard,
    payload: report,
  })
  // Returned, not thrown: a failed save still ends the job normally, with this notice as its
  // toast.
  if (error) return failure(`Saved scan failed: ${error.message}`)
  void queryClient.invalidateQueries(reportHistoryQuery())
  return success('Scan complete & saved to history')
}
