/*
 * Turns the answers of card and price imports into notices for the console. Card answers come in
 * several shapes, so `normalizeExpansionSyncResult` must run before `reportCardSync`, which reads
 * only the converted form. Price answers have one typed shape and go straight to
 * `reportPriceSync`. Both reports deal with the special outcomes first and then build one line
 * from the parts that apply.
 */
import { asRecord, asRecords, parseSummary, pickNum, pickText } from '../../lenient-readers'
import type { Notice } from '../../use-console-action'
import type { PokemonPricePageResult } from './price-page.server'

export type NormalizedExpansionSync = ReturnType<typeof normalizeExpansionSyncResult>

/**
 * Converts the result of any card import to the same shape, whether it was live, a dry run or aborted, or
 * contains only the job's summary.
 */
export function normalizeExpansionSyncResult(raw: unknown) {
  const answer = asRecord(raw)
  const summary = parseSummary(answer.raw_summary)
  const [own, stored] = [asRecord(answer.diagnostics), asRecord(summary.diagnostics)]
  // The answer's own fields come before those of the summary, and the diagnostics come last. With
  // `??`, an explicit `done: false` in the answer isn't overruled by a `true` in the summary. For
  // example, a summary with `cards_imported: 4` and `last_page: 3` alone gives an `importedCount`
  // of 4 and page 3.
  return {
    aborted: Boolean(answer.aborted),
    dryRun: Boolean(answer.dryRun ?? summary.dryRun),
    done: Boolean(answer.done ?? summary.done),
    importedCount:
      pickNum(answer.imported, answer.inserted, answer.importedCount) ??
      pickNum(summary.imported, summary.cards_imported, summary.importedCount) ??
      0,
    page: pickNum(answer.page, summary.page, summary.last_page, own.resolvedPage, stored.resolvedPage),
    nextPage: pickNum(answer.nextPage, summary.next_page),
    resumeSource: pickText(answer.resumeSource, summary.resume_source),
    returnedCount:
      pickNum(answer.returnedCount, summary.returnedCount, summary.returned_count) ??
      pickNum(own.apiReturnedCount, stored.apiReturnedCount),
    expectedCount: pickNum(answer.expectedCount, summary.expectedCount, summary.expected_count),
    skippedMismatched: pickNum(answer.skippedMismatched, summary.mismatchedSkipped) ?? 0,
    skippedExistingCount:
      pickNum(answer.skippedExisting, answer.skippedExistingCount) ??
      pickNum(summary.skippedExistingCount, summary.skipped_existing_count) ??
      0,
    warning: pickText(answer.warning, summary.warning),
    estimatedCredits: pickNum(answer.estimatedCredits, summary.credits_estimated),
    diagnostics: asRecords([answer.diagnostics, summary.diagnostics])[0] ?? null,
    hasShape:
      ['ok', 'imported', 'inserted', 'page', 'returnedCount'].some((field) => field in answer) ||
      Boolean(answer.aborted || answer.diagnostics || answer.raw_summary),
  }
}

/**
 * The order of the checks matters. A dry run may have none of the fields that `hasShape` looks
 * for, so it must be handled before that check.
 */
export function reportCardSync(sync: NormalizedExpansionSync): Notice[] {
  const { page, resumeSource, skippedMismatched, warning } = sync
  if (sync.aborted) return [['error', warning ?? 'Import aborted: expansion filter mismatch']]
  if (sync.dryRun)
    return [['success', `Dry-run OK · est ${sync.estimatedCredits ?? '?'} credits · page ${page ?? 1}`]]
  // Missing counts have become 0 by now, so without this check an unknown answer would be reported
  // as the success "Imported 0 · page unknown".
  if (!sync.hasShape) {
    return [
      ['warning', 'Sync completed but the response shape was unexpected. Check console & refresh coverage.'],
    ]
  }
  // Parts that don't apply are `false` and drop out. `done` takes precedence over a next page.
  const line = joinParts(
    describeImported(sync),
    skippedMismatched !== 0 && `skipped ${skippedMismatched} mismatched`,
    page === null ? 'page unknown' : `page ${page}`,
    sync.done ? 'done ✓' : sync.nextPage !== null && `next page ${sync.nextPage}`,
  )
  // The source is shown only if the page wasn't chosen by hand, as in "Imported 3 · page 2 · next
  // page 3 [resumed]".
  const notices: Notice[] = [
    ['success', resumeSource && resumeSource !== 'explicit' ? `${line} [${resumeSource}]` : line],
  ]
  // Diagnostics and warnings follow as notices of their own, so the result stays first.
  if (sync.diagnostics) notices.push(['message', describeDiagnostics(sync)])
  if (warning) notices.push(['warning', warning])
  return notices
}

/**
 * Drops `false`, `null` and empty parts, so callers can write `condition && text`. A part such as
 * "inserted 0" stays, since it is a non-empty string.
 */
const joinParts = (...parts: (string | false | null)[]) => parts.filter(Boolean).join(' · ')

function describeImported({ importedCount, diagnostics, returnedCount }: NormalizedExpansionSync) {
  const returned = pickNum(diagnostics?.apiReturnedCount, returnedCount)
  // If nothing was imported, the number of returned cards tells why: 0 means that the page was
  // empty, 50 that all 50 were already stored. If that number is unknown, no reason is given.
  if (importedCount > 0 || returned === null) return `Imported ${importedCount}`
  return returned === 0 ? 'Imported 0 · no cards returned' : `Imported 0 · all ${returned} already existed`
}

/**
 * The diagnostics' own figures come first, and the converted ones fill the gaps.
 */
function describeDiagnostics(sync: NormalizedExpansionSync) {
  const facts = asRecord(sync.diagnostics)
  return joinParts(
    `requested ${facts.requestedExpansionId ?? '—'}`,
    `resolved ${facts.resolvedExpansionId ?? '—'}`,
    sync.page !== null && `page ${facts.resolvedPage ?? sync.page}`,
    pickText(facts.pageSource),
    `api ${facts.apiReturnedCount ?? sync.returnedCount ?? 0}`,
    `inserted ${facts.insertedCount ?? sync.importedCount}`,
    `existing ${facts.skippedExistingCount ?? sync.skippedExistingCount}`,
    facts.nextPage ? `next ${facts.nextPage}` : facts.done === true && 'done',
  )
}

export function reportPriceSync(answer: PokemonPricePageResult): Notice[] {
  const { resumeSource, warning } = answer
  // The page is `null` if the prices are complete but the last page isn't known.
  const page = answer.page ?? '?'
  if (answer.dryRun) {
    return [
      ['success', `Dry-run OK · est ${answer.estimatedCredits} credits · page ${page} [${resumeSource}]`],
    ]
  }
  if (answer.alreadyComplete)
    return [['success', `Prices already complete · last page ${page} · no more pages`]]
  const line = joinParts(
    `Prices p${page} [${resumeSource}]: raw ${answer.rawInserted ?? 0}`,
    `graded ${answer.gradedInserted ?? 0}`,
    `cards ${answer.returnedCount ?? 0}`,
    answer.done ? 'done ✓' : `next page ${answer.nextPage ?? '?'}`,
  )
  // Unlike in the card report, a warning joins the result in a single notice and changes its kind.
  return [warning ? ['warning', `${line} — ${warning}`] : ['success', line]]
}
