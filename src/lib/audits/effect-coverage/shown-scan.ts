/*
 * Prepares a stored scan for display and narrows its cards. `readScan` gives rows of any age the
 * same fields, and the filter functions then work on its `cards` without changing them.
 */
import { sumCounts } from './accounting'
import type { CardScanResult, CoverageScanPayload, ScanRow } from './scan-schema'

export type ShownScan = ReturnType<typeof readScan>

/** Reads a saved scan and adds defaults for the fields that older scans lack. */
export function readScan({ payload: stored, ...row }: ScanRow) {
  // The cast checks nothing at run time, but `Partial` makes the compiler point out fields that
  // need a default.
  const payload = stored as Partial<CoverageScanPayload>
  const { accounting, totalAvailable = row.cards_scanned } = payload
  return {
    ...row,
    source: payload.source ?? 'db',
    totalAvailable,
    cards: payload.cards ?? [],
    skipped: payload.skipped ?? [],
    missingFamilies: payload.missingFamilies ?? [],
    parsedClauses: payload.parsedClauses ?? 0,
    totalClauses: payload.totalClauses ?? 0,
    accounting,
    isReconciled: accounting !== undefined && sumCounts(accounting) === totalAvailable,
  }
}

/**
 * "all" switches a filter off, and the empty search fits every card, since every text includes it.
 */
export const NO_FILTERS = { set: 'all', color: 'all', status: 'all', search: '' }

export type ScanFilters = typeof NO_FILTERS

/**
 * A card must fit all three fields exactly, and the search must occur in a family, the name or the
 * code.
 */
export function filterCards(cards: CardScanResult[], filters: ScanFilters): CardScanResult[] {
  const search = filters.search.toLowerCase()
  return cards.filter(
    (card) =>
      (['set', 'color', 'status'] as const).every(
        (field) => filters[field] === 'all' || filters[field] === card[field],
      ) && [...card.families, card.name, card.code].some((text) => text.toLowerCase().includes(search)),
  )
}

export function filterOptions(cards: CardScanResult[], field: 'set' | 'color'): string[] {
  // `|| []` drops cards without a value, so they add no empty option.
  return [...new Set(cards.flatMap((card) => card[field] || []))].sort()
}

export const withStatus = (cards: CardScanResult[], status: CardScanResult['status']) =>
  cards.filter((card) => card.status === status)
