/*
 * Turns a scan into its downloads: a file name from the scan's id, a CSV table of its cards and a
 * Markdown report. The table and the two status sections show the cards passed in, whereas the
 * headline figures come from the scan's own fields and can therefore cover more cards than are
 * listed.
 */
import { auditFiles } from '@/lib/audits/frame/audit-files'
import { column } from '@/lib/audits/frame/column'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownFacts } from '@/lib/audits/frame/markdown'
import { SOURCE_LABEL } from './catalog'
import type { SkippedCard } from './scan-schema'
import { type ShownScan, withStatus } from './shown-scan'

/** The downloads of a scan. Its `cards` must already be filtered. */
export const SCAN_FILES = auditFiles<ShownScan>({
  name: (scan) => `effect-coverage-${scan.id}`,
  csv: ({ cards }) =>
    csvTable(cards, {
      code: 'code',
      name: 'name',
      set: 'set',
      color: 'color',
      status: 'status',
      families: column.list('families', { csvSeparator: '|' }),
      unknown_timings: column.list('unknownTimings', { csvSeparator: '|' }),
      reason: 'reason',
    }),
  // `scanned_at` must be a valid date, since `toISOString` throws on any other; the time is
  // printed in UTC.
  markdown: (scan) => [
    '# Effect Coverage Scan',
    '',
    markdownFacts({
      Source: SOURCE_LABEL[scan.source],
      'Scanned at': new Date(scan.scanned_at).toISOString(),
      'Cards available': scan.totalAvailable,
      'Cards scanned': scan.cards_scanned,
      'Cards skipped': scan.skipped.length,
      Duration: `${scan.duration_ms} ms`,
      Coverage: `${scan.coverage_pct}%`,
    }),
    `- Fully: ${scan.fully_automated}, Partial: ${scan.partial}, Choice-Required: ${scan.manual}, Unsupported: ${scan.unsupported}`,
    listCards('Parsed — Choice Required', withStatus(scan.cards, 'manual')),
    listCards('Unsupported Cards', withStatus(scan.cards, 'unsupported')),
    '',
    `## Missing Effect Families (${scan.missingFamilies.length})`,
    scan.missingFamilies.map(({ count, family }) => `- (${count}x) \`${family}\``),
    scan.skipped.length > 0 && listCards('Skipped Cards', scan.skipped, 500),
  ],
})

/**
 * The heading gives the full number even if `cap` shortens the list: 620 skipped cards with a cap
 * of 500 give "(620)" above 500 lines. Without a cap, `slice` keeps them all.
 */
function listCards(title: string, cards: SkippedCard[], cap?: number) {
  const lines = cards.slice(0, cap).map(({ code, name, reason }) => `- **${code}** ${name} — ${reason}`)
  return ['', `## ${title} (${cards.length})`, lines]
}
