/*
 * Turns a loaded catalogue into the record that is saved for a scan. Each card is shortened to the
 * allowed lengths, assigned to an accounting category and, if it has an effect to examine,
 * classified. The accounting entries give the headline figures, while the classifications supply
 * the card results, the clause sums and the missing families. Cards excluded before the scan enter
 * through their own entries and are never classified.
 */
import { Tally } from '@/lib/audits/frame/tally'
import { truncateText } from '@/lib/base/truncate-text'
import { type AccountingCategory, coveragePctOf, tallyAccounting } from './accounting'
import type { AutomationStatus } from './automation-status'
import { type CatalogCard, type CoverageCatalog, isCharacterType, isLeaderType } from './catalog'
import { type Classification, classifyCard } from './classify-card'
import { type AccountingEntry, MAX_LABEL_LENGTH, MAX_NAME_LENGTH, type ScanToSave } from './scan-schema'

/**
 * `none` and `unsupported` share a category. The payload merges them in the same way, so its card
 * statuses agree with the accounting.
 */
const CATEGORY_OF: Record<AutomationStatus, AccountingCategory> = {
  fully: 'fully_automated',
  partial: 'partial',
  smart: 'smart_auto',
  supported_keyword: 'supported_keyword',
  manual: 'choice_required',
  unsupported: 'unsupported',
  none: 'unsupported',
}

export type BuiltScan = Omit<ScanToSave, 'duration_ms'>

/** Classifies a catalogue and accounts for every card that its source offered, exactly once. */
export function buildScan(catalog: CoverageCatalog): BuiltScan {
  // These entries come first and therefore survive the cut to 20,000 below, which drops scanned
  // cards from the end. The accounting is tallied from the full list and isn't affected.
  const entries: AccountingEntry[] = catalog.preScanAccounting.map(fitCodeAndName)
  const classified: Classification[] = []
  // Shortening happens before classification, so the results built from a card carry the shortened
  // texts as well.
  for (const card of catalog.cards.map(fitCard)) {
    const { category, reason, classification } = accountFor(card)
    entries.push({ code: card.code, name: card.name, category, reason })
    // Leaders, cards without an effect and cards that failed have none. The saved list of cards
    // can thus be shorter than `cards_scanned`, and clause sums leave those cards out.
    if (classification) classified.push(classification)
  }
  const accounting = tallyAccounting(entries)
  const sumClauses = (count: 'total' | 'parsed' | 'unknown') =>
    classified.reduce((sum, { clauses }) => sum + clauses[count], 0)
  // The `manual` figure includes the smart cards, which the accounting keeps apart.
  return {
    cards_scanned: catalog.cards.length,
    coverage_pct: coveragePctOf(accounting),
    fully_automated: accounting.fully_automated,
    partial: accounting.partial,
    manual: accounting.choice_required + accounting.smart_auto,
    unsupported: accounting.unsupported,
    payload: {
      cards: classified.map(({ result }) =>
        result.status === 'none' ? { ...result, status: 'unsupported' } : result,
      ),
      missingFamilies: rankMissingFamilies(classified),
      totalClauses: sumClauses('total'),
      parsedClauses: sumClauses('parsed'),
      unknownClauses: sumClauses('unknown'),
      source: catalog.source,
      totalAvailable: catalog.totalAvailable,
      skipped: catalog.skipped.slice(0, 2000).map(fitCodeAndName),
      accounting,
      preScanAccounting: entries.slice(0, 20_000),
    },
  }
}

// Cuts texts to the maximum lengths in a saved scan. The card table and the API allow longer ones, and a
// single one would prevent the whole scan from being saved.

function fitCodeAndName<Card extends { code: string; name: string }>(card: Card): Card {
  return {
    ...card,
    code: truncateText(card.code, MAX_LABEL_LENGTH),
    name: truncateText(card.name, MAX_NAME_LENGTH),
  }
}

function fitCard(card: CatalogCard): CatalogCard {
  // Null and the empty string are passed through unchanged.
  const cut = (label: string | null) => label && truncateText(label, MAX_LABEL_LENGTH)
  return {
    ...fitCodeAndName(card),
    set_code: cut(card.set_code),
    color: cut(card.color),
    type: cut(card.type),
  }
}

type Account = { category: AccountingCategory; reason: string; classification?: Classification }

function accountFor(card: CatalogCard): Account {
  // Comes first, so a leader is never classified, whether or not it has an effect.
  if (isLeaderType(card.type)) return { category: 'leader_only', reason: 'Leader card — scored separately' }
  // Must precede the next check, which would otherwise take every character without an effect,
  // too.
  if (!card.effect && isCharacterType(card.type)) {
    return { category: 'vanilla_character', reason: 'Character with no printed effect (vanilla)' }
  }
  if (!card.effect) return { category: 'no_effect_text', reason: 'No effect text' }
  // An exception costs only the card that caused it: it becomes a parse failure with the error's
  // message as the reason, and the scan goes on.
  try {
    const classification = classifyCard(card)
    const { status, reason } = classification.result
    return { category: CATEGORY_OF[status], reason, classification }
  } catch (error) {
    const reason =
      error instanceof Error ? truncateText(error.message, 280) : 'Scanner threw while classifying'
    return { category: 'parse_failure', reason }
  }
}

/**
 * Ranks the families by the number of samples in them, not by cards: a card with two samples of
 * one family adds two. At most 200 families are kept.
 */
function rankMissingFamilies(classified: Classification[]) {
  const families = new Tally(3)
  for (const { family, sample } of classified.flatMap(({ clauses }) => clauses.unknownSamples)) {
    families.add(family, sample)
  }
  return families
    .ranked()
    .slice(0, 200)
    .map(({ key, count, examples }) => ({ family: key, count, samples: examples }))
}
