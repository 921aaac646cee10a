import { type CardFault, findFault } from './card-fault'
import { deckNamesOf, type Examination } from './deck-cards'
import { fieldsMissing } from './required-fields'

export const METADATA_CAUSES = {
  resolver_normalization: {
    label: 'Resolver Normalization',
    fix: 'Fix normalizeCardCode regex for this format.',
  },
  card_code_mismatch: { label: 'Card-Code Mismatch', fix: 'Normalize deck-list code before lookup.' },
  missing_db_row: { label: 'Missing Database Row', fix: 'Import card row from DOZAD API into dozad_cards.' },
  cache_issue: { label: 'Cache Issue', fix: 'Re-fetch + upsert row from external API.' },
  incomplete_fields: { label: 'Incomplete Fields', fix: 'Edit row in Card Database with missing fields.' },
  api_import_issue: { label: 'API Import Issue', fix: 'Backfill missing fields via DOZAD API import.' },
}

export type MetadataRootCause = keyof typeof METADATA_CAUSES

const CAUSE_OF: Record<CardFault, MetadataRootCause> = {
  'unreadable-code': 'resolver_normalization',
  'rewritten-code': 'card_code_mismatch',
  'unknown-everywhere': 'missing_db_row',
  'only-outside': 'cache_issue',
  'complete-outside': 'incomplete_fields',
  'incomplete-everywhere': 'api_import_issue',
}

export type MetadataIntegrityReport = ReturnType<typeof buildMetadataReport>
export type MetadataIssue = MetadataIntegrityReport['issues'][number]

export function buildMetadataReport({ decks, totalRefs, cards }: Examination, now: Date) {
  const issues = cards
    .filter(({ row }) => fieldsMissing(row).length > 0)
    .map((card) => ({
      rawCode: card.rawCode,
      normalizedCode: card.code,
      name: card.row?.name ?? card.outside?.name ?? '(unknown)',
      type: card.row?.type ?? card.outside?.type ?? null,
      rootCause: CAUSE_OF[findFault(card, fieldsMissing)],
      missingFields: fieldsMissing(card.row),
      decks: deckNamesOf(card).sort(),
      hasBackend: Boolean(card.row),
      hasExternal: Boolean(card.outside),
    }))
  return {
    scanned: cards.length,
    totalRefs,
    ok: cards.length - issues.length,
    issues,
    decksAudited: decks.length,
    generatedAt: now.toISOString(),
  }
}
