/*
 * Turns the traced copies of the identity report into a plan of edits to make, without changing
 * any data. buildRepairPlan groups the copies by code, reduces each group to a candidate and keeps
 * those that need repair. listFixes then proposes edits of four kinds, and recommend weighs three
 * of those counts to choose one suggestion. The card data comes from the report passed in, so the
 * plan is only as current as that report.
 */
import { byCode, distinct } from '@/lib/audits/lists'
import { groupBy } from '@/lib/base/group-by'
import { pluralize } from '@/lib/base/pluralize'
import { sumOf } from '@/lib/base/sum-of'
import { STARTER_DECKS_FILE } from '../code-locations'
import { countSources, withFailedSources } from '../query-sources'
import type { CardIdentityEntry } from './identity-entry'
import type { CardIdentityResolutionReport } from './identity-resolution'

export const CARD_IDENTITY_REPAIR_STORAGE_KEY = 'dozad_card_identity_repair_v1'

export type CardIdentityRepairPlan = ReturnType<typeof buildRepairPlan>
type RepairCandidate = ReturnType<typeof toCandidate>

/**
 * A mismatch is wider than a wrong name: a copy that never became a simulator card counts too,
 * even when its name fits the label.
 */
export const needsRepair = (candidate: RepairCandidate) => candidate.mismatch || candidate.unresolved

/**
 * Names and sources come from the first copy, while mismatch and unresolved look at all copies, so
 * one bad copy marks the whole code. The list must not be empty; groups made by groupBy hold at
 * least one entry.
 */
function toCandidate(entries: CardIdentityEntry[]) {
  const first = entries[0]!
  return {
    code: first.deckCode,
    deckIds: distinct(entries.map((entry) => entry.deckId)),
    deckLabels: distinct(entries.map((entry) => entry.deckLabel)),
    primaryDeckLabel: first.deckLabel,
    resolvedName: first.resolveCardName,
    resolvedType: first.resolveCardType,
    selectedSource: first.selectedSource,
    mismatch: entries.some((entry) => entry.mismatch),
    unresolved: entries.some((entry) => !entry.normalizedCard),
    overrideAvailable: first.overridePayload.available,
    overrideName: first.overridePayload.name,
    backendAvailable: first.backendPayload.available,
    backendName: first.backendPayload.name,
    externalAvailable: first.apiPayload.available,
    externalName: first.apiPayload.name,
    totalCopies: entries.length,
  }
}

function listFixes(repairs: RepairCandidate[]) {
  // Filters the repairs and words one action per card; applies may return any value, since only
  // its truthiness counts, as with resolvedName below.
  const propose = (
    action: string,
    applies: (card: RepairCandidate) => unknown,
    detail: (card: RepairCandidate) => string,
  ) =>
    repairs.filter(applies).map((card) => ({
      code: card.code,
      deckLabel: card.primaryDeckLabel,
      resolvedName: card.resolvedName,
      action,
      detail: detail(card),
    }))
  // The four lists can overlap, so their lengths need not add up to the number of repairs. A card
  // selected from external, with no backend row and a resolved name, appears in three of them.
  return {
    overrideFixes: propose(
      'Update or delete local override',
      (card) => card.selectedSource === 'override',
      (card) =>
        `Override returns "${card.overrideName ?? '?'}" but deck label is "${card.primaryDeckLabel}". Edit via Admin → Card Database, or call deleteCardOverride("${card.code}") in console.`,
    ),
    backendFixes: propose(
      'Insert authoritative backend card record',
      (card) => !card.backendAvailable,
      (card) =>
        `No row in backend card DB for ${card.code}. Insert "${card.primaryDeckLabel}" so resolveDeck() selects backend (priority 2) instead of falling through to external.`,
    ),
    externalReplacements: propose(
      'Replace external lookup result',
      (card) => card.selectedSource === 'external',
      (card) =>
        `searchOnePieceCards({cardCode:"${card.code}"}) returns "${card.externalName ?? '?'}", not "${card.primaryDeckLabel}". Either (a) the external API entry for ${card.code} is correct and the deck label is wrong, or (b) add an override/backend row to short-circuit the external call.`,
    ),
    deckLabelFixes: propose(
      'Change deck label to match resolved card',
      (card) => card.resolvedName,
      (card) =>
        `In ${STARTER_DECKS_FILE} replace label "${card.primaryDeckLabel}" with "${card.resolvedName}" for code ${card.code}.`,
    ),
  }
}

/**
 * Picks the first rule that fits, so each later rule can rely on the earlier ones having failed.
 * total is the number of codes to repair, not of copies.
 */
function recommend(total: number, fixes: ReturnType<typeof listFixes>) {
  const overrides = fixes.overrideFixes.length
  const externals = fixes.externalReplacements.length
  const labels = fixes.deckLabelFixes.length
  if (total === 0) {
    return {
      scope: 'mixed',
      title: 'No repair required',
      rationale: 'Every starter-deck code resolves to a card whose name matches the deck label.',
      actionCount: 0,
    }
  }
  // Applies only when no repair comes from external. With 3 overrides among 5 repairs the partial
  // wording is used, and the action count is 3.
  if (overrides > 0 && externals === 0) {
    return {
      scope: 'override',
      title: `Fix ${pluralize(overrides, 'bad override row')}`,
      rationale:
        overrides === total
          ? 'All mismatches come from local overrides outranking other sources. Updating or deleting them is the single smallest, safest change.'
          : `${overrides} of ${total} mismatches come from local overrides outranking other sources. Update or delete them first, then re-run to see the remaining cases.`,
      actionCount: overrides,
    }
  }
  const isMostlyExternal = externals > 0 && externals >= overrides
  // labels can exceed externals, because cards resolved from an override or the backend count as
  // well. Overrides 2, externals 5 and labels 5 lead to label edits; with labels 6 the next rule
  // proposes 5 override rows.
  if (isMostlyExternal && labels > 0 && labels <= externals) {
    return {
      scope: 'deck-label',
      title: `Rewrite ${pluralize(labels, 'deck label')} in ${STARTER_DECKS_FILE}`,
      rationale: `External API (${externals} cases) returns internally-consistent card names that disagree with the labels typed in the starter-deck file. Rewriting the labels in one file is fewer edits (${labels}) than authoring ${externals} override rows.`,
      actionCount: labels,
    }
  }
  if (isMostlyExternal) {
    return {
      scope: 'external',
      title: `Author ${pluralize(externals, 'override row')} to short-circuit external lookups`,
      rationale: `External returns the wrong card for ${externals} codes. Adding overrides keeps deck labels intact and forces resolveDeck() to bypass searchOnePieceCards for these codes.`,
      actionCount: externals,
    }
  }
  // Two cases are left: overrides outnumber a non-zero count of externals, such as 3 against 2, or
  // both are zero. The rationale tells them apart by overrides alone.
  return {
    scope: 'mixed',
    title: `Mixed repair — ${total} codes across multiple sources`,
    rationale:
      overrides > 0
        ? 'Mismatches are split across override and external sources. Fix overrides first (highest priority in resolveDeck), then re-run to see remaining external cases.'
        : 'No mismatch comes from an override or the external source. Correct the deck labels or the backend rows listed below.',
    actionCount: total,
  }
}

export function buildRepairPlan({ entries, silence }: CardIdentityResolutionReport, now: Date) {
  // Skips cards that no source has if one of the sources failed to respond: they may need no repair.
  const known = entries.filter((entry) => entry.normalizedCard || entry.silent.length === 0)
  const candidates = [...groupBy(known, (entry) => entry.deckCode).values()].map(toCandidate).sort(byCode)
  const repairs = candidates.filter(needsRepair)
  const copies = sumOf(repairs, (card) => card.totalCopies)
  // Each repair counts under its one selected source, unlike in the fix lists, which can overlap.
  const sources = countSources(repairs.map((card) => card.selectedSource))
  const fixes = listFixes(repairs)
  const recommendation = recommend(repairs.length, fixes)
  return {
    generatedAt: now.getTime(),
    totalCodes: candidates.length,
    totalMismatchCodes: repairs.length,
    totalCopiesAffected: copies,
    sourceBreakdown: sources,
    candidates,
    ...fixes,
    recommendation,
    silence,
    summary: withFailedSources(
      `${repairs.length} unique codes need repair (${copies} physical copies across decks). Source split: ${sources.external} external · ${sources.override} override · ${sources.backend} backend · ${sources.none} unresolved. Smallest repair: ${recommendation.title}.`,
      silence,
    ),
  }
}
