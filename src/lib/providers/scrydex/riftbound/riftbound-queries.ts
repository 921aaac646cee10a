/*
 * Connects the Riftbound console to its server functions. The queries are factories, so each key
 * is written once and `refreshes` can collect them for the actions that may change what the
 * console shows. Each action pairs a server call with a `report` that turns the answer into
 * notices, and with the text for a failure.
 */
import { queryOptions } from '@tanstack/react-query'
import { COSTS_CREDITS } from '@/lib/backend/refetch-after-write'
import * as riftbound from '@/lib/riftbound-scrydex.functions'
import { consoleAction, type Notice } from '../../use-console-action'
import { describeCatalogue, reportPing } from '../import-reports'

export type RiftboundCoverageRow = Awaited<ReturnType<typeof riftbound.getRiftboundCoverage>>[number]
export type MissingPrices = Awaited<ReturnType<typeof riftbound.listRiftboundMissingPriceCards>>

export const statusQuery = () =>
  queryOptions({
    queryKey: ['riftbound-status'],
    queryFn: () => riftbound.getRiftboundStatus(),
    meta: COSTS_CREDITS,
  })
export const coverageQuery = () =>
  queryOptions({ queryKey: ['riftbound-coverage'], queryFn: () => riftbound.getRiftboundCoverage() })
export const expansionsQuery = () =>
  queryOptions({ queryKey: ['riftbound-expansions'], queryFn: () => riftbound.listRiftboundExpansions() })
export const jobsQuery = () =>
  queryOptions({ queryKey: ['riftbound-jobs'], queryFn: () => riftbound.listRiftboundSyncJobs() })

/**
 * Calling a factory just builds its options, so no request is sent here.
 */
const refreshes = [statusQuery, coverageQuery, expansionsQuery, jobsQuery].map((query) => query().queryKey)

/**
 * A dry run hides any warning, as nothing was imported. Otherwise a warning is appended to the
 * text and changes the notice's kind, so a partial import doesn't look like a full success.
 */
function unlessDry(
  { dryRun, warning }: { dryRun: boolean; warning?: string | null },
  text: string,
): Notice[] {
  if (dryRun) return [['success', 'Dry-run only']]
  return [warning ? ['warning', `${text} · ${warning}`] : ['success', text]]
}

export const testConnection = consoleAction({
  run: () => riftbound.testRiftboundConnection(),
  report: reportPing,
  refreshes,
  failure: 'Connection failed',
})

export const estimateSync = consoleAction({
  run: () => riftbound.estimateRiftboundSync(),
  report: () => [['success', 'Estimate refreshed']],
  failure: 'Estimate failed',
})

/**
 * The one sync here whose caller chooses a dry run; the others always send `dryRun: false`.
 */
export const syncCatalogue = consoleAction({
  run: (data: { dryRun: boolean }) => riftbound.syncRiftboundExpansions({ data }),
  report: (answer) => [['success', answer.dryRun ? 'Dry-run only (no API call)' : describeCatalogue(answer)]],
  refreshes,
  failure: 'Expansion sync failed',
})

export const syncCards = consoleAction({
  run: (expansionId: string) =>
    riftbound.syncRiftboundExpansionCards({ data: { expansionId, includePrices: true, dryRun: false } }),
  // The notice follows the flag in the answer, not the one sent, because the import passes the
  // flag through `isDryRun` and reports the outcome. An unknown total shows as "250/?".
  report: (answer) =>
    unlessDry(
      answer,
      `Pages ${answer.pages} · received ${answer.cardsReceived}/${answer.totalCount ?? '?'} · upserted ${answer.imported} cards · ${answer.prices} prices`,
    ),
  refreshes,
  failure: 'Card sync failed',
})

export const syncPrices = consoleAction({
  run: (expansionId: string) =>
    riftbound.syncRiftboundExpansionPrices({ data: { expansionId, dryRun: false } }),
  report: (answer) => unlessDry(answer, `Imported ${answer.prices} price entries`),
  refreshes,
  failure: 'Price sync failed',
})

export const syncCard = consoleAction({
  run: (scrydexId: string) => riftbound.syncRiftboundCard({ data: { scrydexId, dryRun: false } }),
  report: (answer) => unlessDry(answer, `Re-synced card · ${answer.prices} prices`),
  refreshes,
  failure: 'Card sync failed',
})

/**
 * Gives, for example, "6/10 priced · 4 missing".
 */
export const describePriced = ({ pricedCards, totalCards, missingCount }: MissingPrices) =>
  `${pricedCards}/${totalCards} priced · ${missingCount} missing`

export const findMissingPrices = consoleAction({
  run: (expansionId: string) => riftbound.listRiftboundMissingPriceCards({ data: { expansionId } }),
  // Makes the status readable: `prices_partial` becomes "prices partial". Like the estimate, this
  // lookup imports nothing and so passes no `refreshes`.
  report: (answer) => [['success', `${answer.status.replaceAll('_', ' ')} · ${describePriced(answer)}`]],
  failure: 'Missing-price lookup failed',
})
