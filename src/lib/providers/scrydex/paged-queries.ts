/*
 * Defines the React Query queries and the actions of the Lorcana and One Piece import consoles.
 * `describeRequests` builds the same set for both games from a table of server functions, so the
 * consoles can share their interface. Actions that write list the query keys to refresh, which
 * must match the keys of the queries here. Audits, card search and the raw sample call stand
 * apart, since they take input or exist for one game only.
 */
import { queryOptions } from '@tanstack/react-query'
import { COSTS_CREDITS } from '@/lib/backend/refetch-after-write'
import * as lorcana from '@/lib/lorcana-scrydex.functions'
import * as opEn from '@/lib/op-en-scrydex.functions'
import { consoleAction } from '../use-console-action'
import { describeCatalogue, reportCardPage, reportPing, reportPricePage } from './import-reports'
import type { LorcanaRawInput } from './input-schemas'

/**
 * The shared types are taken from the One Piece functions. The Lorcana functions have to return
 * compatible shapes, or `LORCANA_REQUESTS` no longer compiles.
 */
export type PagedExpansion = Awaited<ReturnType<typeof opEn.listOpEnExpansions>>[number]
export type PagedCoverageRow = Awaited<ReturnType<typeof opEn.getOpEnCoverage>>[number]
export type ScrydexStatus = Awaited<ReturnType<typeof opEn.getOpEnStatus>>
export type ScrydexJob = Awaited<ReturnType<typeof opEn.listOpEnSyncJobs>>[number]
export type OpEnAudit = Awaited<ReturnType<typeof opEn.getOpEnExpansionVariantAudit>>
export type LorcanaFoundCard = Awaited<ReturnType<typeof lorcana.searchLorcanaCardsAdmin>>[number]

/**
 * There is no `page` here, so a console can only resume where the import stopped or restart it.
 */
type PageRequest = { expansionId: string; pageSize: number; restart?: boolean }

type PagedFunctions = {
  getStatus: () => Promise<ScrydexStatus>
  listExpansions: () => Promise<PagedExpansion[]>
  getCoverage: () => Promise<PagedCoverageRow[]>
  listJobs: () => Promise<ScrydexJob[]>
  testConnection: typeof opEn.testOpEnConnection
  syncExpansions: typeof opEn.syncOpEnExpansions
  syncCards: typeof opEn.syncOpEnExpansionCards
  syncPrices: typeof opEn.syncOpEnExpansionPrices
}

/** Returns the queries and actions of a console that imports one page per click. */
function describeRequests(game: 'lorcana' | 'op-en', call: PagedFunctions) {
  // React Query matches keys by their beginning, so `lorcana-variant-audit` also covers the audit
  // keys that end with an expansion id.
  const refreshes = ['status', 'expansions', 'coverage', 'jobs', 'variant-audit'].map((read) => [
    `${game}-${read}`,
  ])
  return {
    status: queryOptions({
      queryKey: [`${game}-status`],
      // The wrapper keeps React Query's context object from being passed to the server function as
      // its argument. The other queries do the same.
      queryFn: () => call.getStatus(),
      meta: COSTS_CREDITS,
    }),
    expansions: queryOptions({ queryKey: [`${game}-expansions`], queryFn: () => call.listExpansions() }),
    coverage: queryOptions({ queryKey: [`${game}-coverage`], queryFn: () => call.getCoverage() }),
    jobs: queryOptions({ queryKey: [`${game}-jobs`], queryFn: () => call.listJobs() }),
    testConnection: consoleAction({
      run: () => call.testConnection(),
      report: reportPing,
      failure: 'Failed',
    }),
    syncCatalogue: consoleAction({
      // Says explicitly that this is no dry run, so a click really updates the catalogue.
      run: () => call.syncExpansions({ data: { dryRun: false } }),
      report: (answer) => [['success', describeCatalogue(answer)]],
      refreshes,
      failure: 'Expansion catalog sync failed',
    }),
    syncCards: consoleAction({
      run: (data: PageRequest) => call.syncCards({ data }),
      report: reportCardPage,
      refreshes,
      failure: 'Card sync failed',
    }),
    syncPrices: consoleAction({
      run: (data: PageRequest) => call.syncPrices({ data }),
      report: reportPricePage,
      refreshes,
      failure: 'Price sync failed',
    }),
  }
}

export type PagedRequests = ReturnType<typeof describeRequests>

export const LORCANA_REQUESTS = describeRequests('lorcana', {
  getStatus: lorcana.getLorcanaStatus,
  listExpansions: lorcana.listLorcanaExpansionsAdmin,
  getCoverage: lorcana.getLorcanaCoverage,
  listJobs: lorcana.listLorcanaSyncJobs,
  testConnection: lorcana.testLorcanaConnection,
  syncExpansions: lorcana.syncLorcanaExpansions,
  syncCards: lorcana.syncLorcanaExpansionCards,
  syncPrices: lorcana.syncLorcanaExpansionPrices,
})

/**
 * The prefix is `op-en` with a hyphen, unlike the `op_en` of the tables. It must match the key in
 * `opEnAuditQuery`, or imports would leave an old audit on screen.
 */
export const OP_EN_REQUESTS = describeRequests('op-en', {
  getStatus: opEn.getOpEnStatus,
  listExpansions: opEn.listOpEnExpansions,
  getCoverage: opEn.getOpEnCoverage,
  listJobs: opEn.listOpEnSyncJobs,
  testConnection: opEn.testOpEnConnection,
  syncExpansions: opEn.syncOpEnExpansions,
  syncCards: opEn.syncOpEnExpansionCards,
  syncPrices: opEn.syncOpEnExpansionPrices,
})

/**
 * Stays idle until an expansion is chosen, so that opening the console doesn't spend credits on an
 * audit.
 */
export const lorcanaAuditQuery = (expansionId: string) =>
  queryOptions({
    queryKey: ['lorcana-variant-audit', expansionId],
    queryFn: () => lorcana.getLorcanaExpansionVariantAudit({ data: { expansionId } }),
    meta: COSTS_CREDITS,
    enabled: expansionId !== '',
  })

/**
 * Runs as soon as a component uses it, so the caller must already have an expansion.
 */
export const opEnAuditQuery = (expansionId: string) =>
  queryOptions({
    queryKey: ['op-en-variant-audit', expansionId],
    queryFn: () => opEn.getOpEnExpansionVariantAudit({ data: { expansionId } }),
    meta: COSTS_CREDITS,
  })

/**
 * Waits for two characters besides surrounding spaces: " a " sends nothing. The text itself is
 * sent and cached untrimmed.
 */
export const lorcanaCardSearchQuery = (text: string) =>
  queryOptions({
    queryKey: ['lorcana-admin-card-search', text],
    queryFn: () => lorcana.searchLorcanaCardsAdmin({ data: { q: text, limit: 20 } }),
    enabled: text.trim().length >= 2,
  })

/**
 * The page size is fixed at 3 to keep the sample small, and the type stops callers from setting
 * it. `report` returns no messages, so a success is only visible in the returned data.
 */
export const sampleLorcana = consoleAction({
  run: (request: Omit<LorcanaRawInput, 'pageSize'>) =>
    lorcana.rawLorcanaGet({ data: { ...request, pageSize: 3 } }),
  report: () => [],
  failure: 'Raw call failed',
})
