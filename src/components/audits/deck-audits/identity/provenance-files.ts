/*
 * Turns a finished provenance report into a CSV and a markdown file. The CSV gets the report's
 * rows without a filter, while the markdown uses conflictingRows twice, first for its table and
 * then for the raw payloads. Neither format works out a verdict; both copy the hypotheses the
 * report already holds.
 */
import {
  type CardSrcProvenanceAudit,
  type CardSrcProvenanceRow,
  conflictingRows,
} from '@/lib/audits/deck-audits/identity/provenance'
import { csvTable } from '@/lib/audits/frame/csv'
import { markdownTable } from '@/lib/audits/frame/markdown'
import { fenced, markdownHead, reportFiles, toJson } from '../deck-audit'

/**
 * Fills the gaps when a source has no answer: a null name with a null type gives "— (—)", and a
 * name without a type keeps its name.
 */
const nameWithType = (name: string | null, type: string | null) => `${name ?? '—'} (${type ?? '—'})`

/**
 * Makes the section of one code as nested arrays of lines, the same form that markdown returns
 * below. The secondary source is split off from the row because it gets a status line and not a
 * JSON block. Its error follows the status after a dash only when there is one.
 */
const listPayloads = ({ secondary, ...row }: CardSrcProvenanceRow) => [
  [`### ${row.code}`, '', `- Endpoint: \`${row.apiEndpoint}\``, `- Hypothesis: ${row.hypothesisLabel}`, ''],
  ['**External API (raw):**', fenced(toJson(row.externalRaw), 'json')],
  ['**Backend DB (raw):**', fenced(toJson(row.backendRaw), 'json')],
  ['**Override (raw):**', fenced(toJson(row.overrideRaw), 'json')],
  [`**Secondary source:** ${secondary.status}${secondary.error ? ` — ${secondary.error}` : ''}`, ''],
]

export const PROVENANCE_FILES = reportFiles<CardSrcProvenanceAudit>('card-source-provenance', {
  csv: ({ rows }) =>
    csvTable(rows, {
      code: 'code',
      set_code: 'setCode',
      card_number: 'cardNumber',
      api_endpoint: 'apiEndpoint',
      // Joins the labels with spaces around the bar, while the conflicts column uses a bare bar. A
      // script that splits these cells has to allow for both.
      deck_labels: (row) => row.deckLabels.join(' | '),
      override_name: 'overrideName',
      override_type: 'overrideType',
      backend_name: 'backendName',
      backend_type: 'backendType',
      backend_set_code: 'backendSetCode',
      external_name: 'externalName',
      external_type: 'externalType',
      external_set_name: 'externalSetName',
      external_status: 'externalStatus',
      external_variant_count: 'externalVariantCount',
      resolver_source: 'resolverSource',
      resolver_name: 'resolverName',
      resolver_type: 'resolverType',
      // The secondary answer is an object inside the row, so its values need functions where the
      // flat fields need just their key.
      secondary_status: (row) => row.secondary.status,
      secondary_endpoint: (row) => row.secondary.endpoint,
      secondary_name: (row) => row.secondary.name,
      conflicts: (row) => row.conflicts.join('|'),
      hypothesis: 'hypothesis',
      hypothesis_label: 'hypothesisLabel',
    }),
  markdown(report) {
    // The none bucket is not read, so the tally in this file covers the four causes and the
    // indeterminate codes, whereas the screen also prints the codes without a cause.
    const { A, B, C, D, indeterminate } = report.rootCauseTally
    return [
      markdownHead('Card Source Provenance Audit', report, {
        'Unique codes inspected': report.totalCodes,
        'Conflicting codes': report.conflictingCodes,
      }),
      `- Sources reachable — backend: ${report.withBackendData} · external: ${report.withExternalData} · overrides: ${report.withOverride}`,
      `- External API endpoint template: \`${report.apiEndpointTemplate}\``,
      '- Secondary independent source: **NOT CONFIGURED**',
      `- Root-cause tally: A=${A} · B=${B} · C=${C} · D=${D} · indeterminate=${indeterminate}`,
      `- **PRIMARY ROOT CAUSE:** ${report.rootCauseLabel}`,
      ['', report.summary, '', '## Conflicting codes', ''],
      markdownTable(conflictingRows(report), {
        Code: 'code',
        Set: 'setCode',
        '#': 'cardNumber',
        'Deck label(s)': (row) => row.deckLabels.join(' / ') || null,
        Backend: (row) => nameWithType(row.backendName, row.backendType),
        External: (row) => nameWithType(row.externalName, row.externalType),
        Override: 'overrideName',
        // Source and name share a cell: a source of "backend" without a name reads "backend:—".
        Resolver: (row) => `${row.resolverSource}:${row.resolverName ?? '—'}`,
        Hypothesis: 'hypothesis',
      }),
      ['', '## Raw payloads (conflicting codes)', ''],
      conflictingRows(report).map(listPayloads),
    ]
  },
})
