import { byCode, truthyKeys } from '@/lib/audits/lists'
import { countWhere } from '@/lib/base/count-where'
import { sumOf } from '@/lib/base/sum-of'
import { disagree, normalizeName, upperTrimmed } from '../card-names'
import { type DeckRun, lookUpEach } from '../map-sequentially'
import {
  describeFailedSources,
  failedSources,
  flattenViews,
  NO_VERDICT,
  pickByName,
  querySources,
  SOURCES,
  type SourceViews,
  withFailedSources,
} from '../query-sources'
import { collectStarterCodeUsages, mainDeckLabels, type StarterCodeUsage } from '../starter-lines'

export const CARD_DB_INTEGRITY_STORAGE_KEY = 'dozad_card_db_integrity_v1'

export type CardDbIntegrityAudit = ReturnType<typeof buildDatabaseIntegrity>
export type CardDbIntegrityRow = ReturnType<typeof toRow>

const WEIGHTS = {
  unresolved: 4,
  name_disagreement_across_sources: 3,
  type_disagreement_across_sources: 3,
  deck_label_vs_resolved_name: 2,
}

const ROOT_CAUSE_LABELS = {
  none: 'All sources agree on every starter-deck code.',
  A: '(A) Starter deck definitions are wrong — every source agrees on the card identity but the deck file label disagrees.',
  B: "(B) Card database / external API mappings are wrong — only one source resolves these codes and its data doesn't match the deck intent.",
  C: '(C) Multiple sources disagree on card identity — the resolver may be choosing the wrong source (priority: override > backend > external).',
  mixed:
    '(A+C) Source disagreements AND deck-label mismatches both present. Resolve source disagreements first, then re-evaluate deck files.',
}

export async function loadDatabaseIntegrity(run: DeckRun) {
  const usages = collectStarterCodeUsages(run.decks)
  return { usages, answers: await lookUpEach(run, [...usages.keys()].sort(), querySources) }
}

function toRow(code: string, deckUsages: StarterCodeUsage[], views: SourceViews) {
  const picked = pickByName(views)
  const labels = mainDeckLabels(deckUsages)
  const silent = failedSources(views)
  const unresolved = picked.resolverSource === 'none'
  const namesDiffer = disagree(
    SOURCES.map((source) => views[source].name),
    normalizeName,
  )
  const typesDiffer = disagree(
    SOURCES.map((source) => views[source].type),
    upperTrimmed,
  )
  const labelDiffers =
    !unresolved && labels.some((label) => normalizeName(label) !== normalizeName(picked.resolverName))
  const conflicts = truthyKeys({
    unresolved,
    name_disagreement_across_sources: namesDiffer,
    type_disagreement_across_sources: typesDiffer,
    deck_label_vs_resolved_name: labelDiffers,
  })
  const notes = [
    namesDiffer &&
      `Name conflict — ${SOURCES.map((source) => `${source}:"${views[source].name ?? '—'}"`).join(' ')}`,
    typesDiffer &&
      `Type conflict — ${SOURCES.map((source) => `${source}:${views[source].type ?? '—'}`).join(' ')}`,
    labelDiffers &&
      `Deck label(s) "${labels.join(' | ')}" do not match resolved name "${picked.resolverName}".`,
    unresolved && 'No source could resolve this code.',
    silent.length > 0 && `No answer from ${silent.join(' and ')}.`,
  ]
  return {
    code,
    deckUsages,
    ...flattenViews(views),
    ...picked,
    isFullyAnswered: silent.length === 0,
    conflicts,
    conflictScore: sumOf(conflicts, (conflict) => WEIGHTS[conflict]),
    notes: notes.filter(Boolean).join(' '),
  }
}

const countConflict = (rows: CardDbIntegrityRow[], conflict: keyof typeof WEIGHTS) =>
  countWhere(rows, (row) => row.conflicts.includes(conflict))

function findRootCause(rows: CardDbIntegrityRow[]) {
  const disagreements =
    countConflict(rows, 'name_disagreement_across_sources') +
    countConflict(rows, 'type_disagreement_across_sources')
  const labelMismatches = countConflict(rows, 'deck_label_vs_resolved_name')
  const unresolved = countConflict(rows, 'unresolved')
  if (disagreements > 0) return labelMismatches > 0 ? 'mixed' : 'C'
  if (unresolved > 0) return 'B'
  return labelMismatches > 0 ? 'A' : 'none'
}

export function buildDatabaseIntegrity(
  { usages, answers }: Awaited<ReturnType<typeof loadDatabaseIntegrity>>,
  now: Date,
) {
  const conflicting = [...answers]
    .map(([code, views]) => toRow(code, usages.get(code) ?? [], views))
    .filter((row) => row.conflictScore > 0)
    .sort((a, b) => b.conflictScore - a.conflictScore || byCode(a, b))
  const unresolved = countConflict(conflicting, 'unresolved')
  const labels = countConflict(conflicting, 'deck_label_vs_resolved_name')
  const names = countConflict(conflicting, 'name_disagreement_across_sources')
  const types = countConflict(conflicting, 'type_disagreement_across_sources')
  const silence = describeFailedSources([...answers.values()].flatMap(failedSources), answers.size)
  const found = findRootCause(conflicting.filter((row) => row.isFullyAnswered))
  const isOpen = found === 'none' && silence !== null
  const rootCauseLabel = isOpen ? NO_VERDICT : ROOT_CAUSE_LABELS[found]
  return {
    generatedAt: now.getTime(),
    totalCodes: answers.size,
    totalConflicts: conflicting.length,
    totalUnresolved: unresolved,
    totalLabelMismatches: labels,
    totalNameDisagreements: names,
    totalTypeDisagreements: types,
    topConflicts: conflicting.slice(0, 100),
    summary: withFailedSources(
      `Inspected ${answers.size} unique starter-deck codes. ${conflicting.length} have conflicts (${names} name disagreements across sources, ${types} type disagreements, ${labels} deck-label↔resolved-name mismatches, ${unresolved} unresolved). ${rootCauseLabel}`,
      silence,
    ),
    silence,
    rootCauseHypothesis: isOpen ? 'indeterminate' : found,
    rootCauseLabel,
  }
}
