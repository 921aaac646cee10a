/*
 * Counts the entries of a scan by category and derives the coverage percentage from such counts.
 * tallyAccounting maps the category names of older scans to the current ones before it counts. Its
 * result can be passed to sumCounts and coveragePctOf, which take a missing category as 0.
 */
import { Tally } from '@/lib/audits/frame/tally'
import { ownValue } from '@/lib/base/own-keys'
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import type { AccountingEntry, ScanAccounting } from './scan-schema'

/** The categories that count in the coverage percentage. */
export const SCAN_BUCKETS = [
  'fully_automated',
  'partial',
  'smart_auto',
  'supported_keyword',
  'choice_required',
  'unsupported',
] as const

/** The categories of a scan. Every card that a source offers is in exactly one. */
export const ACCOUNTING_CATEGORIES = [
  ...SCAN_BUCKETS,
  'no_effect_text',
  'vanilla_character',
  'leader_only',
  'duplicate_print',
  'filtered_out',
  'parse_failure',
] as const

export type AccountingCategory = (typeof ACCOUNTING_CATEGORIES)[number]

/** Categories of older scans. They are still accepted, and counted under their current names. */
export const OLDER_CATEGORIES = {
  scanned: 'fully_automated',
  no_effect: 'no_effect_text',
  missing_data: 'filtered_out',
  unsupported_type: 'unsupported',
  skipped_intentional: 'duplicate_print',
} as const

type Counts = Partial<Record<AccountingCategory, number>>

export function tallyAccounting(entries: AccountingEntry[]): Required<ScanAccounting> {
  const categories = new Tally()
  const reasons = new Tally()
  for (const entry of entries) {
    const category = ownValue(OLDER_CATEGORIES, entry.category) ?? entry.category
    categories.add(category)
    // Reasons are collected just for entries outside the coverage percentage, so a partial or
    // unsupported card adds none.
    if (!SCAN_BUCKETS.some((scored) => scored === category)) reasons.add(entry.reason)
  }
  // Going through the full list, not the tally, gives a field even to a category that no entry
  // has.
  const counts = ACCOUNTING_CATEGORIES.map((category) => [category, categories.countOf(category)])
  return {
    total: entries.length,
    ...(Object.fromEntries(counts) as Required<Counts>),
    topNotScannedReasons: reasons
      .ranked()
      .slice(0, 50)
      .map(({ key, count }) => ({ reason: key, count })),
  }
}

export function sumCounts(counts: Counts, categories: readonly AccountingCategory[] = ACCOUNTING_CATEGORIES) {
  return categories.reduce((sum, category) => sum + (counts[category] ?? 0), 0)
}

/**
 * Partial cards count half and smart_auto cards three quarters, while choice_required and
 * unsupported only enlarge the divisor. With 4 fully automated, 2 partial, 4 smart_auto and 6
 * unsupported cards, 4 + 1 + 3 = 8 of 16 gives 50.
 */
export function coveragePctOf(counts: Counts): number {
  const { fully_automated = 0, partial = 0, smart_auto = 0, supported_keyword = 0 } = counts
  const automated = fully_automated + partial * 0.5 + smart_auto * 0.75 + supported_keyword
  return pctOf(automated, sumCounts(counts, SCAN_BUCKETS))
}
