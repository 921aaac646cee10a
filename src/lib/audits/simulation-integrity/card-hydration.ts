/*
 * Follows each examined card through five stages, from the deck's text to the simulator, and
 * reports the first stage where a required field is missing. traceStages takes one snapshot per
 * stage, findFailure picks the first invalid one after the raw text, and causeOf turns that stage
 * into a root cause. buildHydrationReport collects these failures; a card without one counts as
 * ok. All stages of a card are checked against the same card type, so their results can be
 * compared.
 */
import { dozadCardToNormalized, type NormalizedCard, type ResolvedCard } from '@/lib/dozad-cards'
import { deckNamesOf, type Examination, type ExaminedCard } from './deck-cards'
import { fieldsMissing } from './required-fields'

export const STAGE_LABEL = {
  raw: 'Raw Source',
  import: 'Import',
  normalize: 'Normalization',
  runtime: 'Runtime Object',
  simulator: 'Simulator',
}

export type HydrationStage = keyof typeof STAGE_LABEL

export const HYDRATION_CAUSES = {
  import_failure: {
    label: 'Import Failure',
    fix: 'Re-import row from external API into dozad_cards (missing/sparse DB row).',
  },
  field_rename_mismatch: {
    label: 'Field Rename Mismatch',
    fix: 'Backend uses an aliased column. Add mapping in dozadCardToNormalized().',
  },
  schema_mismatch: {
    label: 'Schema Mismatch',
    fix: 'Align dozadCardToNormalized() field mapping with dozad_cards columns.',
  },
  hydration_bug: {
    label: 'Hydration Bug',
    fix: 'Inspect resolveDozadCardByCode cache path — fields dropped after normalize.',
  },
  runtime_overwrite: {
    label: 'Runtime Overwrite',
    fix: 'Inspect CardLookup construction — simulator wrapper is dropping fields.',
  },
}

export type HydrationRootCause = keyof typeof HYDRATION_CAUSES
export type StageSnapshot = ReturnType<typeof snapshot>
export type CardHydrationReport = ReturnType<typeof buildHydrationReport>
export type HydrationFailure = CardHydrationReport['failures'][number]

type Source = Partial<Pick<NormalizedCard, 'name' | 'power' | 'cost' | 'counter' | 'color' | 'type'>>

/**
 * `checkedAs` is the type whose required fields apply; without it the snapshot's own type is used.
 * `valid` is derived from the missing fields, so the two can't disagree.
 */
function snapshot(
  stage: HydrationStage,
  code: string,
  source: Source | null | undefined,
  checkedAs: string | null,
  note?: string,
) {
  // A null source gives null in all six fields, and so does an undefined field. Later comparisons
  // with null rely on this.
  const { name = null, power = null, cost = null, counter = null, color = null, type = null } = source ?? {}
  const fields = { name, power, cost, counter, color, type }
  const missingFields = fieldsMissing(fields, checkedAs ?? type)
  return { stage, code, ...fields, attribute: color, valid: missingFields.length === 0, missingFields, note }
}

function traceStages({ rawCode, code, row, outside }: ExaminedCard<ResolvedCard>, type: string | null) {
  const normalized = row && dozadCardToNormalized(row)
  const { card, source } = outside
  // The order matters: findFailure takes the first invalid entry, reads the one before it as the
  // last valid stage, and expects the import snapshot at index 1.
  return [
    snapshot('raw', rawCode, null, null, rawCode === code ? undefined : `normalized→${code}`),
    snapshot('import', row?.code ?? code, row, type, row ? undefined : 'no backend row'),
    snapshot(
      'normalize',
      normalized?.cardCode ?? code,
      normalized,
      type,
      row ? undefined : 'normalize returned null',
    ),
    snapshot('runtime', card?.cardCode ?? code, card, type, `resolved_from=${source}`),
    snapshot(
      'simulator',
      code,
      card ?? { name: code },
      type,
      card ? undefined : 'the lookup entry holds no card',
    ),
  ]
}

/**
 * Expects the first invalid stage. What reaches the last line is therefore a normalize failure
 * whose import snapshot was valid.
 */
function causeOf({ stage, missingFields }: StageSnapshot, imported: StageSnapshot): HydrationRootCause {
  if (stage === 'import') return 'import_failure'
  if (stage === 'runtime') return 'hydration_bug'
  if (stage === 'simulator') return 'runtime_overwrite'
  // A value that the row had and normalization lost points to a renamed field: cost 3 in the
  // import snapshot and null here gives field_rename_mismatch.
  return missingFields.some((field) => imported[field] !== null) ? 'field_rename_mismatch' : 'schema_mismatch'
}

function findFailure(card: ExaminedCard<ResolvedCard>) {
  // Our row's type wins over the resolved card's. One type for all stages means that a stage that
  // lost its type still has to meet the same demands.
  const finalType = card.row?.type ?? card.outside.card?.type ?? null
  const stages = traceStages(card, finalType)
  // Skips the "raw" stage: it is a deck's text, which has no fields, so it is never valid.
  const place = stages.findIndex(({ stage, valid }) => stage !== 'raw' && !valid)
  // If each later stage is valid, `place` is -1 and this is undefined, which ends in null: no
  // failure.
  const invalid = stages[place]
  if (!invalid) return null
  return {
    rawCode: card.rawCode,
    normalizedCode: card.code,
    finalName: card.row?.name ?? card.outside.card?.name ?? '(unknown)',
    finalType,
    decks: deckNamesOf(card).sort(),
    stages,
    lastValidStage: invalid.stage === 'import' ? null : stages[place - 1]!.stage,
    firstInvalidStage: invalid.stage,
    rootCause: causeOf(invalid, stages[1]!),
    missingFields: invalid.missingFields,
  }
}

export function buildHydrationReport({ decks, totalRefs, cards }: Examination<ResolvedCard>, now: Date) {
  // The empty array makes flatMap drop the cards without a failure.
  const failures = cards.flatMap((card) => findFailure(card) ?? [])
  return {
    scanned: cards.length,
    totalRefs,
    ok: cards.length - failures.length,
    failures,
    decksAudited: decks.length,
    generatedAt: now.toISOString(),
  }
}
