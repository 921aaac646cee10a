/*
 * Defines the queries and actions through which the console reads and changes Scrydex data. A
 * query pairs a cache key with a server function. An action calls a server function, turns its
 * answer into notices and, except for the probe, lists the query keys that its change makes
 * outdated. Those lists take their keys from the queries themselves or from a shared constant, so
 * that a renamed key can't be missed.
 */
import { queryOptions } from '@tanstack/react-query'
import { COSTS_CREDITS } from '@/lib/backend/refetch-after-write'
import { failureMessage } from '@/lib/base/message-of'
import * as scrydex from '@/lib/scrydex.functions'
import { consoleAction, type Notice } from '../../use-console-action'
import type { CoverageFilters, RawTestInput } from '../input-schemas'
import { normalizeExpansionSyncResult, reportCardSync, reportPriceSync } from './pokemon-reports'
import type { ScrydexRawTestResult } from './raw-test.server'

/**
 * The row types are derived from the server functions' answers, so a changed field shows up as a
 * type error wherever it is used.
 */
export type PokemonExpansion = Awaited<ReturnType<typeof scrydex.listScrydexExpansions>>[number]
export type ImportedCard = Awaited<ReturnType<typeof scrydex.listScrydexCards>>[number]
export type UnmatchedCard = Awaited<ReturnType<typeof scrydex.listScrydexUnmatched>>[number]
export type WebhookEvent = Awaited<ReturnType<typeof scrydex.listScrydexWebhookEvents>>[number]

/**
 * The `meta` entry marks this read as one that spends credits. No other query here carries it.
 */
export const statusQuery = () =>
  queryOptions({
    queryKey: ['scrydex-status'],
    // The arrow function keeps the query context, which TanStack Query passes to `queryFn`, from
    // reaching the server function as its argument. The other queries wrap their calls for the
    // same reason.
    queryFn: () => scrydex.getScrydexStatus(),
    meta: COSTS_CREDITS,
  })
export const jobsQuery = () =>
  queryOptions({ queryKey: ['scrydex-jobs'], queryFn: () => scrydex.listScrydexSyncJobs() })
export const unmatchedQuery = () =>
  queryOptions({ queryKey: ['scrydex-unmatched'], queryFn: () => scrydex.listScrydexUnmatched() })
export const eventsQuery = () =>
  queryOptions({ queryKey: ['scrydex-events'], queryFn: () => scrydex.listScrydexWebhookEvents() })
export const expansionsQuery = () =>
  queryOptions({ queryKey: ['scrydex-expansions'], queryFn: () => scrydex.listScrydexExpansions() })

/**
 * The key holds the filter as typed, but the request trims it. "sv1" and "sv1 " therefore have
 * separate cache entries with the same content, and a blank filter asks for cards of any
 * expansion, up to 100.
 */
export const cardsQuery = (filter: string) =>
  queryOptions({
    queryKey: ['scrydex-cards', filter],
    queryFn: () =>
      scrydex.listScrydexCards({ data: { expansionId: filter.trim() || undefined, limit: 100 } }),
  })

/**
 * TanStack Query matches keys by their beginning, so this one key stands for the coverage under
 * every combination of filters.
 */
export const COVERAGE_KEY = ['scrydex-coverage']

/** Empty strings mean no filter. */
export const coverageQuery = ({
  status,
  language,
  series,
  search,
  includePocket,
}: Required<CoverageFilters>) =>
  queryOptions({
    queryKey: [...COVERAGE_KEY, status, language, series, search, includePocket],
    // `||` turns an empty string into `undefined`, which `??` would let through. `includePocket`
    // is passed as it is, since `false` is a real choice.
    queryFn: () =>
      scrydex.getScrydexCoverage({
        data: {
          status: status || undefined,
          language: language || undefined,
          series: series || undefined,
          search: search || undefined,
          includePocket,
        },
      }),
    staleTime: 30_000,
  })

/**
 * Calling a query function here only builds its options, from which the key is taken. It sends no
 * request.
 */
const CARD_READS = [statusQuery, jobsQuery, unmatchedQuery, expansionsQuery].map((query) => query().queryKey)
const CATALOGUE_READS = [jobsQuery, expansionsQuery].map((query) => query().queryKey)

type CardRequest = { scrydexId: string; dryRun: boolean }
export type PageRequest = { expansionId: string; dryRun: boolean; limit: number }

export const testConnection = consoleAction({
  run: () => scrydex.testScrydexConnection(),
  // A test can fail without throwing, so `ok` decides between the two notices. The latency may be
  // missing even on success.
  report: ({ ok, latencyMs, message }) => [
    ok ? ['success', `Connected (${latencyMs ?? '?'}ms)`] : ['error', message],
  ],
  refreshes: CARD_READS,
  failure: 'Connection failed',
})

export const syncCard = consoleAction({
  run: (data: CardRequest) => scrydex.syncScrydexCardWithPrices({ data }),
  report: ({ dryRun, estimatedCredits, scrydexId }) => [
    ['success', dryRun ? `Dry-run OK · est ${estimatedCredits} credits` : `Synced ${scrydexId}`],
  ],
  refreshes: CARD_READS,
  failure: 'Sync failed',
})

export const syncExpansionCards = consoleAction({
  async run(data: PageRequest) {
    // The raw answer is logged before it is converted, because the conversion keeps only known
    // fields and `reportCardSync` sends the user to the console if it finds none of them.
    const answer = await scrydex.syncScrydexExpansionCards({ data })
    console.info('[scrydex] syncExp raw result', answer)
    return normalizeExpansionSyncResult(answer)
  },
  report: reportCardSync,
  refreshes: CARD_READS,
  failure: 'Sync failed',
})

export const syncExpansionPrices = consoleAction({
  run: (data: PageRequest) => scrydex.syncScrydexExpansionPrices({ data }),
  report: reportPriceSync,
  refreshes: CATALOGUE_READS,
  failure: (error) => `Price sync failed — will retry same page next run · ${error.message}`,
})

export const syncCatalogue = consoleAction({
  run: (data: { dryRun: boolean }) => scrydex.syncScrydexExpansions({ data }),
  report: ({ dryRun, imported }) => [
    ['success', dryRun ? `Dry-run OK · seeded ${imported}` : `Catalog updated: ${imported}`],
  ],
  refreshes: CATALOGUE_READS,
  failure: 'Sync failed',
})

export const syncHistory = consoleAction({
  run: (data: CardRequest) => scrydex.syncScrydexPriceHistory({ data }),
  report(answer): Notice[] {
    // The dry run must be ruled out first: only the other kind of answer is read for its warning
    // and row count.
    if (answer.dryRun) return [['success', 'Dry-run OK']]
    const { warning, historyImported: rows } = answer
    // A warning replaces the success notice instead of joining it, so the row count is repeated in
    // its text.
    return [warning ? ['warning', `${warning} (rows: ${rows})`] : ['success', `History rows: ${rows}`]]
  },
  refreshes: [jobsQuery().queryKey],
  failure: 'Sync failed',
})

export const clearPriceFlag = consoleAction({
  run: (expansionId: string) => scrydex.clearPriceUnavailable({ data: { expansionId } }),
  report: ({ expansion_id }) => [['success', `Cleared price-unavailable flag for ${expansion_id}`]],
  refreshes: [COVERAGE_KEY],
  failure: 'Failed to clear flag',
})

/** Parses a query string. If a key occurs twice, the last value wins. */
export const parseQuery = (text: string) => Object.fromEntries(new URLSearchParams(text))

export type Probe = { path: string; queryText: string; language: RawTestInput['language'] }

/** Returns an error instead of throwing it, so that the result box shows it. */
export const runProbe = consoleAction({
  // A failed request becomes an ordinary answer with only `ok` and `message`, hence the `Partial`.
  // It then passes through `report` like an error that the API itself returned.
  run: ({ path, queryText, language }: Probe): Promise<Partial<ScrydexRawTestResult>> =>
    scrydex
      .rawScrydexApiTest({ data: { path: path.trim(), query: parseQuery(queryText), language } })
      .catch((error) => ({ ok: false, message: failureMessage(error, 'Request failed') })),
  // Without a message the status has to explain the failure: a 404 reads "Scrydex 404", and a
  // missing status "Scrydex ?".
  report: ({ ok, status, count, message }) => [
    ok
      ? ['success', `OK ${status} · ${count ?? '?'} items`]
      : ['error', message ?? `Scrydex ${status ?? '?'}`],
  ],
  failure: 'Request failed',
})
