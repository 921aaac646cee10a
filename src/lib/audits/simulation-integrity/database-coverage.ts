/*
 * Measures how many of the decks' cards have a complete row in the database, and explains those
 * that don't. buildDatabaseCoverage judges each card once by its row, then carries that verdict
 * over to the deck references to get coverage by set, deck and source. For each broken card,
 * describeFailures asks findFault for the fault, translates it into this audit's own cause and
 * writes one failure per reference. The text filter works on these finished failures.
 */
import { Tally } from '@/lib/audits/frame/tally'
import { groupBy } from '@/lib/base/group-by'
import { type CardFault, findFault } from './card-fault'
import { countCopies, type Examination, type ExaminedCard, referencesOf, setFromCode } from './deck-cards'
import { METADATA_CAUSES } from './metadata-integrity'
import { missingFields } from './required-fields'
import { scoreOf } from './score'

/**
 * The stage pairs belong to the causes and are copied into each failure; they aren't measured per
 * card.
 */
const AT_NORMALIZE = { lastValid: 'raw', firstInvalid: 'normalize' } as const
const AT_IMPORT = { lastValid: 'raw', firstInvalid: 'import' } as const

export const COVERAGE_CAUSES = {
  normalize_failure: { label: 'Normalize Failure', fix: 'Fix normalizer schema mapping.', ...AT_NORMALIZE },
  card_code_mismatch: { ...METADATA_CAUSES.card_code_mismatch, ...AT_NORMALIZE },
  missing_db_row: { ...METADATA_CAUSES.missing_db_row, ...AT_IMPORT },
  cache_issue: { ...METADATA_CAUSES.cache_issue, ...AT_IMPORT },
  alternate_art_mapping: {
    label: 'Alternate-Art Mapping',
    fix: 'Add alt-art variant row mapped to base code.',
    lastValid: 'import',
    firstInvalid: 'runtime',
  },
  incomplete_db_row: {
    label: 'Incomplete Database Row',
    fix: 'Backfill missing fields via DOZAD API import.',
    ...AT_IMPORT,
  },
  import_failure: { label: 'Import Failure', fix: 'Investigate API importer for this set.', ...AT_IMPORT },
}

type CoverageCause = keyof typeof COVERAGE_CAUSES

/**
 * The Record type forces a cause for each fault. alternate_art_mapping is absent here because it
 * also depends on which field is missing; describeFailures decides on it.
 */
const CAUSE_OF: Record<CardFault, CoverageCause> = {
  'unreadable-code': 'normalize_failure',
  'rewritten-code': 'card_code_mismatch',
  'unknown-everywhere': 'missing_db_row',
  'only-outside': 'cache_issue',
  'complete-outside': 'incomplete_db_row',
  'incomplete-everywhere': 'import_failure',
}

export type CardCoverageReport = ReturnType<typeof buildDatabaseCoverage>
export type CardCoverageFailure = CardCoverageReport['failures'][number]
export type CoverageGroupRow = { refs: number; healthy: number; broken: number; coverage: number }

/**
 * Only our own row counts: a card that is complete in the outside source but not here is still
 * broken.
 */
const isHealthy = ({ row }: ExaminedCard) => missingFields(row).length === 0
/**
 * Without a set in the row, the code's prefix is used: OP01-016 gives OP01, and a code without
 * such a prefix gives "?".
 */
const setOf = ({ row, code }: ExaminedCard) => row?.set_code || setFromCode(code)

export function buildDatabaseCoverage({ decks, totalRefs, cards }: Examination, now: Date) {
  const failures = cards.filter((card) => !isHealthy(card)).flatMap(describeFailures)
  const healthy = cards.filter(isHealthy).length
  const causes = new Tally<CoverageCause>()
  // Counts failures and not cards, so a broken card used in five decks weighs five times in the
  // most common cause.
  for (const { rootCause } of failures) causes.add(rootCause)

  // A card that a cancelled run did not reach is neither healthy nor broken.
  const examined = new Map(cards.map((card) => [card.code, card]))
  // Starts from the decks again, so that each reference gets its card's set and verdict.
  const uses = decks.flatMap(referencesOf).flatMap((reference) => {
    const card = examined.get(reference.code)
    return card ? { ...reference, set: setOf(card), isHealthy: isHealthy(card) } : []
  })
  // `refs` counts copies unless told otherwise, while healthy and broken count references. A deck
  // with 4 copies of one broken card gives refs 4, broken 1 and coverage 0.
  function tally<Key extends object>(keyOf: (use: (typeof uses)[number]) => Key, countRefs = countCopies) {
    // keyOf builds a new object for each use, so its JSON text serves as the key. That keeps decks
    // of the same name from different sources apart.
    return [...groupBy(uses, (use) => JSON.stringify(keyOf(use))).values()]
      .map((group): Key & CoverageGroupRow => {
        const passed = group.filter((use) => use.isHealthy).length
        const counts = { refs: countRefs(group), healthy: passed, broken: group.length - passed }
        // Each member of a group has the same key, so the first one can supply it. A group is
        // never empty, which is why the score can't be null here.
        return { ...keyOf(group[0]!), ...counts, coverage: scoreOf(passed, group.length)! }
      })
      .sort((a, b) => a.coverage - b.coverage)
  }
  // For sets, refs is the number of references and not of copies. As in the other tables, the
  // lowest coverage comes first, and the summary takes its worst set and worst deck from there.
  const coverageBySet = tally(
    ({ set }) => ({ set }),
    (group) => group.length,
  )
  const coverageByDeck = tally(({ deckSource, deckName }) => ({ deckSource, deckName }))

  return {
    summary: {
      generatedAt: now.toISOString(),
      decksAudited: decks.length,
      totalRefs,
      uniqueCards: cards.length,
      healthy,
      broken: cards.length - healthy,
      coverageScore: scoreOf(healthy, cards.length),
      worstDeck: coverageByDeck[0]?.deckName ?? null,
      worstSet: coverageBySet[0]?.set ?? null,
      mostCommonRootCause: causes.ranked()[0]?.key ?? null,
    },
    coverageBySet,
    coverageByDeck,
    coverageBySource: tally(({ deckSource }) => ({ source: deckSource })),
    failures,
  }
}

/** Returns a failure for each reference to the card: one per deck and spelling. */
function describeFailures(card: ExaminedCard) {
  const { row, outside } = card
  const missing = missingFields(row)
  const fault = findFault(card, missingFields)
  // A row without power, for a card that is complete outside, is taken for an alternate-art
  // variant. If only the cost is missing, the cause stays incomplete_db_row.
  const isAlternateArt = fault === 'complete-outside' && missing.includes('power')
  const rootCause: CoverageCause = isAlternateArt ? 'alternate_art_mapping' : CAUSE_OF[fault]
  const { lastValid, firstInvalid, fix } = COVERAGE_CAUSES[rootCause]
  // The card-level results are the same in each failure of a card; only the deck, its source and
  // the spelling differ.
  return card.references.map(({ deckSource, deckName, raw }) => ({
    deckSource,
    deckName,
    cardCode: card.code,
    rawCode: raw,
    cardName: row?.name ?? outside?.name ?? '(unknown)',
    set: setOf(card),
    cardType: row?.type ?? outside?.type ?? '?',
    missingFields: missing,
    lastValidStage: lastValid,
    firstInvalidStage: firstInvalid,
    rootCause,
    suggestedFix: fix,
    existsInBackend: Boolean(row),
    existsInExternal: Boolean(outside),
    existsInRuntime: false,
    fields: fieldsCheck(card),
  }))
}

function fieldsCheck({ row, outside }: ExaminedCard) {
  // Our row wins even if it has gaps, so the checks show what the row lacks and not what the
  // outside card could fill in.
  const card = row ?? outside
  // Numbers are tested by type because 0 is a value that is present: a cost of 0 counts as there,
  // null doesn't.
  return {
    power: typeof card?.power === 'number',
    cost: typeof card?.cost === 'number',
    color: Boolean(card?.color),
    type: Boolean(card?.type),
    counter: typeof card?.counter === 'number',
    attribute: Boolean(card?.color),
    image: Boolean(row ? row.image_url : outside?.imageUrl),
  }
}

export function filterFailures(failures: CardCoverageFailure[], filter: string) {
  if (!filter.trim()) return failures
  // The cause is searched by its label, so "alternate-art" finds that cause and "alternate_art"
  // doesn't.
  return failures.filter(({ deckName, deckSource, cardCode, cardName, set, rootCause }) =>
    [deckName, deckSource, cardCode, cardName, set, COVERAGE_CAUSES[rootCause].label].some((text) =>
      text.toLowerCase().includes(filter.toLowerCase()),
    ),
  )
}
