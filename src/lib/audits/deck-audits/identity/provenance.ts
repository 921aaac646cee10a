/*
 * Compares what the override, backend and external sources say about each distinct starter-deck
 * code and suggests a root cause for the differences. loadProvenance collects the codes and the
 * raw answers; buildProvenance turns each answer into a row, sorts the rows and tallies their
 * hypotheses. Within a row the conflicts must be worked out first, because the hypothesis is
 * chosen from them. The columns for a secondary source are filled with fixed values and involve no
 * request.
 */
import { byCode, truthyKeys } from '@/lib/audits/lists'
import { countWhere } from '@/lib/base/count-where'
import { disagree, normalizeNameForCompare } from '../card-names'
import { type DeckRun, lookUpEach } from '../map-sequentially'
import {
  describeFailedSources,
  failedSources,
  flattenViews,
  NO_VERDICT,
  pickByName,
  querySourcesRaw,
  type RawResponses,
  readCardApiBase,
  withFailedSources,
} from '../query-sources'
import {
  collectStarterCodeUsages,
  mainDeckLabels,
  type StarterCodeUsage,
  splitCardCode,
} from '../starter-lines'

export const CARD_SRC_PROVENANCE_STORAGE_KEY = 'dozad_card_source_provenance_v1'

export type CardSrcProvenanceAudit = ReturnType<typeof buildProvenance>
export type CardSrcProvenanceRow = ReturnType<typeof toRow>

const MAX_EARMARKED = 20

const NOT_PROBED = {
  attempted: false,
  endpoint: null,
  status: 'not_configured',
  name: null,
  type: null,
  raw: null,
}
/**
 * Replaces NOT_PROBED on the rows chosen for a second source; the spread keeps both objects the
 * same shape apart from error.
 */
const EARMARKED = {
  ...NOT_PROBED,
  attempted: true,
  error:
    'No second independent One Piece card source is wired into this project. Add one (e.g. a second JSON-returning DOZAD API or a Bandai mirror) to populate this column.',
}

const ROOT_CAUSE_LABELS = {
  A: "(A) External API numbering is incorrect / starter deck definitions reference the wrong card codes — backend+external agree on what the code is, but it isn't the card the deck intends.",
  B: '(B) Backend import is incorrect — only backend resolves these codes and its data does not match the deck label.',
  C: '(C) Resolver is reading the wrong source — backend and external disagree on identity for the same code; the priority override > backend > external decides which name is shown.',
  indeterminate: 'Conflicts present but no single hypothesis dominates.',
  none: 'All sources agree on every starter-deck code.',
}

type Hypothesis = keyof typeof ROOT_CAUSE_LABELS

export async function loadProvenance(run: DeckRun) {
  const usages = collectStarterCodeUsages(run.decks)
  return {
    usages,
    answers: await lookUpEach(run, [...usages.keys()].sort(), querySourcesRaw),
    apiBase: await readCardApiBase(),
  }
}

/**
 * The first matching rule wins, so the order matters. It takes the conflicts as plain strings, so
 * a key renamed in toRow would stop matching here without a type error.
 */
function hypothesize(
  conflicts: string[],
  deckLabels: string[],
  answers: RawResponses,
): [Hypothesis, label: string] {
  const { backend, external } = answers
  const silent = failedSources(answers)
  // A failed source rules out a verdict: its missing name would otherwise look like a missing
  // record and could lead to A or B.
  if (silent.length > 0) return ['indeterminate', `No answer from ${silent.join(' and ')}.`]
  if (conflicts.length === 0) return ['none', 'All sources agree.']
  if (conflicts.includes('backend_vs_external_name'))
    return [
      'C',
      '(C) Backend and external disagree on card identity — resolver priority decides which is shown.',
    ]
  // A label that only an override contradicts is not wrong.
  const isLabelContradicted = disagree(
    [...deckLabels, backend.name ?? external.name],
    normalizeNameForCompare,
  )
  // Both conditions are needed. With label Zoro, an override named Nami, and backend and external
  // both named Zoro, the label differs from the resolved name but not from the other sources, so
  // the code ends as indeterminate instead of A.
  if (conflicts.includes('deck_label_vs_resolved') && isLabelContradicted) {
    // Two names here agree with each other, since a disagreement has already returned C.
    if (backend.name && external.name)
      return [
        'A',
        '(A) Backend and external API agree — deck definition label is wrong (not a source-corruption issue).',
      ]
    if (external.name)
      return [
        'A',
        '(A) Only external API has data and it disagrees with deck label — likely external API numbering issue.',
      ]
    if (backend.name)
      return [
        'B',
        '(B) Only backend has data and it disagrees with deck label — likely backend import issue.',
      ]
  }
  if (conflicts.includes('unresolved')) return ['indeterminate', 'No source could resolve this code.']
  return ['indeterminate', 'Conflict present but source-cause not deterministic from primary signals.']
}

function toRow(code: string, deckUsages: StarterCodeUsage[], answers: RawResponses) {
  const { override, backend, external } = answers
  const { setCode, cardNumber } = splitCardCode(code)
  const picked = pickByName(answers)
  const deckLabels = mainDeckLabels(deckUsages)
  const backendSetCode = backend.raw?.set_code ?? null
  const pickedForm = normalizeNameForCompare(picked.resolverName)
  // The label check needs a resolved name, so a code that nothing resolves counts as unresolved
  // and not as a label conflict. Set codes are compared without case or hyphens: OP-01 and op01
  // both become OP01.
  const conflicts = truthyKeys({
    source_name_disagreement: disagree([override.name, backend.name, external.name], normalizeNameForCompare),
    deck_label_vs_resolved:
      picked.resolverName !== null &&
      deckLabels.some((label) => normalizeNameForCompare(label) !== pickedForm),
    unresolved: picked.resolverSource === 'none',
    backend_vs_external_name: disagree([backend.name, external.name], normalizeNameForCompare),
    backend_set_code_mismatch: disagree([backendSetCode, setCode], (set) =>
      `${set}`.toUpperCase().replaceAll('-', ''),
    ),
  })
  const [hypothesis, hypothesisLabel] = hypothesize(conflicts, deckLabels, answers)
  return {
    code,
    setCode,
    cardNumber,
    apiEndpoint: external.endpoint,
    deckUsages,
    ...flattenViews(answers),
    externalRaw: external.raw,
    externalStatus: external.status,
    externalSetName: external.setName,
    externalVariantCount: external.variantCount,
    backendRaw: backend.raw,
    backendSetCode,
    overrideRaw: override.raw,
    ...picked,
    deckLabels,
    conflicts,
    secondary: NOT_PROBED as typeof NOT_PROBED & { error?: string },
    hypothesis,
    hypothesisLabel,
  }
}

export const conflictingRows = ({ rows }: { rows: CardSrcProvenanceRow[] }) =>
  rows.filter((row) => row.conflicts.length > 0)

export function buildProvenance(
  { usages, answers, apiBase }: Awaited<ReturnType<typeof loadProvenance>>,
  now: Date,
) {
  const rows = [...answers].map(([code, answer]) => toRow(code, usages.get(code) ?? [], answer))
  // Rows with the most conflicts come first and ties go by code. The earmarking below relies on
  // this order, as it takes rows from the front.
  rows.sort((a, b) => b.conflicts.length - a.conflicts.length || byCode(a, b))
  const conflictingCodes = conflictingRows({ rows }).length
  // Never more than the number of conflicting rows, so a row without conflicts is not marked: 35
  // conflicts give 20, and 3 give 3.
  const earmarked = Math.min(conflictingCodes, MAX_EARMARKED)
  // The marked rows share one EARMARKED object, so changing one row's secondary in place would
  // change it for the others too.
  for (const row of rows.slice(0, earmarked)) row.secondary = EARMARKED

  const count = (hypothesis: Hypothesis) => countWhere(rows, (row) => row.hypothesis === hypothesis)
  // No rule detects D, a shifted numbering, since that would need a second source.
  const tally = {
    A: count('A'),
    B: count('B'),
    C: count('C'),
    D: 0,
    none: count('none'),
    indeterminate: count('indeterminate'),
  }
  // Indeterminate and none do not compete, so a single A outweighs thirty indeterminate rows. The
  // sort keeps the listed order on a tie: A 2, B 0, C 2 gives A.
  const [leading] = (['A', 'B', 'C'] as const)
    .filter((cause) => tally[cause] > 0)
    .sort((a, b) => tally[b] - tally[a])
  const silence = describeFailedSources([...answers.values()].flatMap(failedSources), answers.size)
  // Without a leading cause, 'none' needs both no failed source and no conflict, since a source
  // that did not answer may hide one.
  const primary: Hypothesis = leading ?? (silence || conflictingCodes > 0 ? 'indeterminate' : 'none')
  const withExternalData = countWhere(rows, (row) => row.externalName !== null)
  const withBackendData = countWhere(rows, (row) => row.backendName !== null)
  const withOverride = countWhere(rows, (row) => row.overrideName !== null)
  return {
    generatedAt: now.getTime(),
    totalCodes: rows.length,
    conflictingCodes,
    withExternalData,
    withBackendData,
    withOverride,
    silence,
    rows,
    secondaryProbedCount: earmarked,
    secondaryMatches: 0,
    secondaryMismatches: 0,
    secondaryUnavailable: earmarked,
    rootCauseTally: tally,
    rootCauseLabel: silence && !leading ? NO_VERDICT : ROOT_CAUSE_LABELS[primary],
    rootCausePrimary: primary,
    summary: withFailedSources(
      `Inspected ${rows.length} unique starter-deck codes via ${apiBase}. ${conflictingCodes} have conflicts. Sources reachable — backend: ${withBackendData}, external API: ${withExternalData}, overrides: ${withOverride}. Root-cause tally: A=${tally.A} B=${tally.B} C=${tally.C} D=${tally.D} indeterminate=${tally.indeterminate}. Secondary independent source: NOT CONFIGURED — column intentionally blank to avoid fabricated data.`,
      silence,
    ),
    apiEndpointTemplate: `${apiBase}/api/sets/card/{CODE}/`,
    secondaryEndpointTemplate: null,
    secondaryConfigured: false,
  }
}
