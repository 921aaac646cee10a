import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { type Job, success } from '@/lib/audits/frame/audit'
import { getLatestCoverageScan, saveCoverageScan } from '@/lib/dozad-effect-coverage-scans.functions'
import { buildScan } from './build-scan'
import { latestCoverageQuery } from './coverage-badge-query'
import { type CoverageOptions, loadCatalog } from './load-catalog'
import type { ScanRow } from './scan-schema'
import { readScan, type ShownScan } from './shown-scan'

export const latestScanQuery = () =>
  queryOptions({
    queryKey: ['effect-coverage-scan'],
    queryFn: () => getLatestCoverageScan(),
    refetchOnWindowFocus: false,
  })

/** Scans a catalogue and saves the result in the backend, as the latest scan for the tab and its badge. */
export const coverageScan: Job<CoverageOptions & { queryClient: QueryClient }, ScanRow, ShownScan> = {
  button: { label: 'Run Coverage Scan', busy: 'Scanning…' },
  async load({ source, queryClient }, run) {
    const catalog = await loadCatalog(source)
    await run.pause()
    const scan = buildScan(catalog)
    const row = await saveCoverageScan({ data: { ...scan, duration_ms: run.elapsedMs() } })
    // A query that started before the save would bring back the previous scan.
    await queryClient.cancelQueries(latestScanQuery())
    await queryClient.cancelQueries(latestCoverageQuery())
    queryClient.setQueryData(latestScanQuery().queryKey, row)
    queryClient.setQueryData(latestCoverageQuery().queryKey, { coverage_pct: row.coverage_pct })
    return row
  },
  build: readScan,
  toast: (scan) =>
    success(`Scan complete: ${scan.cards_scanned}/${scan.totalAvailable} cards in ${scan.duration_ms}ms`),
  failureText: 'Scan failed',
}
