import type { RegistrySet } from './registry.server'

type SetFigures = Pick<
  RegistrySet,
  | 'last_sync_at'
  | 'last_sync_status'
  | 'last_tiles_found'
  | 'last_duplicates_skipped'
  | 'last_imported'
  | 'last_failed'
>

export type Health = { label: string; tone: 'ok' | 'warn' | 'err' }

const countDistinctTiles = (set: SetFigures) =>
  Math.max(0, (set.last_tiles_found ?? 0) - (set.last_duplicates_skipped ?? 0))

/**
 * Returns the share of the page's tiles that the last successful sync stored, in percent with one decimal.
 */
export function coveragePct(set: SetFigures): number | null {
  const tiles = countDistinctTiles(set)
  return tiles === 0 ? null : Math.round(((set.last_imported ?? 0) * 1000) / tiles) / 10
}

export function formatCoverage(set: SetFigures): string {
  if (!set.last_tiles_found) return '—'
  const coverage = coveragePct(set)
  const share = `${set.last_imported ?? 0}/${countDistinctTiles(set)}`
  return coverage === null ? share : `${share} (${coverage}%)`
}

/** Rates a set by its last sync. If that was rejected as a partial page, the last successful sync counts. */
export function healthLabel(set: SetFigures): Health {
  const coverage = coveragePct(set)
  if (!set.last_sync_at) return { label: 'Never synced', tone: 'warn' }
  if (set.last_sync_status === 'error') return { label: 'URL unreachable', tone: 'err' }
  if (set.last_failed) return { label: 'Parsing failure', tone: 'err' }
  if (coverage === null) return { label: 'No tiles', tone: 'warn' }
  if (coverage < 90) return { label: 'Coverage <90%', tone: 'err' }
  if (coverage < 100) return { label: 'Coverage <100%', tone: 'warn' }
  return { label: 'Healthy', tone: 'ok' }
}

/** Returns the share of healthy sets among those that have ever synced. */
export function healthyPct(sets: readonly SetFigures[]): number {
  const synced = sets.filter((set) => set.last_sync_at)
  const healthy = synced.filter((set) => healthLabel(set).tone === 'ok')
  return synced.length === 0 ? 0 : Math.round((100 * healthy.length) / synced.length)
}
