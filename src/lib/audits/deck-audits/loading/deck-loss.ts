/*
 * Traces where physical cards vanish between the parsed list and the SimCards of a starter deck.
 * `toRow` writes the deck down as five stages, each a list of codes with one item per copy, and
 * compares neighbouring stages to find the loss and its reasons. Each row keeps both the snapshots
 * and the transitions, and `buildDeckLoss` names the steps at which failing decks lose cards.
 * Loading throws if a source is silent, so an outage doesn't appear as loss.
 */
import { byCode, distinct } from '@/lib/audits/lists'
import { groupBy } from '@/lib/base/group-by'
import { sumOf } from '@/lib/base/sum-of'
import type { DeckLookups } from '@/lib/dozad-test-runner/build-side'
import { getLossLookupType, type LoadedDeck, loadDecksOrThrow } from '../loaded-deck'
import type { DeckRun } from '../map-sequentially'
import { nameDeck } from '../starter-lines'

export const DECK_LOSS_AUDIT_STORAGE_KEY = 'dozad_deck_loss_audit_v1'

export type DeckLossAuditResult = ReturnType<typeof buildDeckLoss>
export type DeckLossRow = ReturnType<typeof toRow>
export type DeckLossTransition = ReturnType<typeof buildDeckLossTransition>
type DeckLossItem = { code: string; qty: number; reason: string; type: string | null }
type Stage = { stage: string; codes: string[]; note: string; lookups?: DeckLookups }
type Reasons = Map<string, Pick<DeckLossItem, 'reason' | 'type'>>

/** The messages for each of the steps between the five stages. */
const STEPS = [
  {
    lossPrefix: 'Cards disappeared before resolveDeck(): ',
    noLossRootCause: 'parseDeckList() output was forwarded into resolveDeck() unchanged.',
  },
  {
    lossPrefix: 'resolveDeck() dropped physical entries: ',
    noLossRootCause:
      'resolveDeck() preserved every physical entry when replayed against its lookup map; no cards disappeared here.',
  },
  {
    lossPrefix: 'Cards disappeared before buildSide(): ',
    noLossRootCause: 'buildSide() received the same physical entries that survived resolveDeck().',
  },
  {
    lossPrefix: 'buildSide() removed cards before simulator initialization: ',
    noLossRootCause: 'buildSide() created one SimCard per physical entry; no cards disappeared at init.',
  },
]

/**
 * Keyed by the type of the dropped SimCard. Any other type falls back to `OTHER_REASON`.
 */
const DROP_REASONS = new Map([
  ['LEADER', 'extra leader copy discarded by buildSide()'],
  ['DON', 'DON entry excluded by buildSide()'],
  ['DON!!', 'DON entry excluded by buildSide()'],
])
const OTHER_REASON = 'removed during transition'

export const loadDeckLoss = (run: DeckRun) => loadDecksOrThrow(run, 'admin:deck-loss-audit')

export const nameStep = ({ from, to }: DeckLossTransition) => `${from} → ${to}`

const tallyCodes = (codes: string[]) =>
  new Map([...groupBy(codes, String)].map(([code, copies]) => [code, copies.length]))

/**
 * Equal quantities are ordered by code, which keeps the order independent of the deck list.
 */
const mostFirst = (a: { code: string; qty: number }, b: { code: string; qty: number }) =>
  b.qty - a.qty || byCode(a, b)

/**
 * Stages before the resolver pass no lookups, so their items have null for type and status.
 */
function buildDeckLossStageItems(codes: string[], lookups?: DeckLookups) {
  const items = [...tallyCodes(codes)].map(([code, qty]) => ({
    code,
    qty,
    type: getLossLookupType(lookups?.get(code)),
    status: lookups?.get(code)?.status ?? null,
  }))
  return items.sort(mostFirst)
}

/**
 * Adds up the lost copies per reason and puts the largest sum first, with ties in order of the
 * text. Two codes that lose 2 and 1 copies for the same reason appear as that reason followed by
 * (3).
 */
function summarizeDeckLossRootCause(prefix: string, lost: DeckLossItem[], noLossRootCause: string) {
  if (lost.length === 0) return noLossRootCause
  const sums = [...groupBy(lost, (item) => item.reason)].map(([reason, items]) => ({
    reason,
    sum: sumOf(items, (item) => item.qty),
  }))
  sums.sort((a, b) => b.sum - a.sum || a.reason.localeCompare(b.reason))
  return prefix + sums.map(({ reason, sum }) => `${reason} (${sum})`).join('; ')
}

function buildDeckLossTransition(
  from: Stage,
  to: Stage,
  step: (typeof STEPS)[number],
  reasonByCode: Reasons,
) {
  // Compares counts per code, because a plain set difference would miss a code that keeps some of
  // its copies. With 4 copies before and 1 after, 3 are lost.
  const kept = tallyCodes(to.codes)
  const lost = [...tallyCodes(from.codes)]
    .map(
      ([code, qty]): DeckLossItem => ({
        code,
        qty: qty - (kept.get(code) ?? 0),
        ...(reasonByCode.get(code) ?? { reason: OTHER_REASON, type: null }),
      }),
    )
    .filter(({ qty }) => qty > 0)
    .sort(mostFirst)
  return {
    from: from.stage,
    to: to.stage,
    inputCount: from.codes.length,
    outputCount: to.codes.length,
    delta: to.codes.length - from.codes.length,
    cardsLost: sumOf(lost, (item) => item.qty),
    exactCardCodes: lost.map((item) => item.code),
    lost,
    rootCause: summarizeDeckLossRootCause(step.lossPrefix, lost, step.noLossRootCause),
  }
}

function toRow({ deck, parsed, lookups, loadSteps }: LoadedDeck) {
  // Checks for a key, not a card: a code whose lookup holds no card still counts as returned by
  // the resolver.
  const answered = parsed.cards.filter((name) => lookups.has(name))
  const created = loadSteps.filter((step) => step.included).map((step) => step.iterKey)
  // Holds one reason per code, so if several copies are dropped the last one sets it. Steps
  // without a SimCard add nothing, and their codes get `OTHER_REASON` and a null type in the
  // transition.
  const reasons: Reasons = new Map()
  for (const { iterKey, sim, included } of loadSteps) {
    if (sim && !included)
      reasons.set(iterKey, { reason: DROP_REASONS.get(sim.type) ?? OTHER_REASON, type: sim.type })
  }
  // The order must match `STEPS`, which describes the step from each stage to the next. The first
  // two stages share a list, as do the third and fourth, so loss can only appear in the second and
  // fourth transitions.
  const stages: Stage[] = [
    {
      stage: 'parseDeckList',
      codes: parsed.cards,
      note: `parseDeckList() produced ${parsed.entries.length} unique codes from ${parsed.cards.length} physical entries.`,
    },
    {
      stage: 'resolveDeck input',
      codes: parsed.cards,
      note: 'Exact physical entries passed into resolveDeck().',
    },
    {
      stage: 'resolveDeck output',
      codes: answered,
      lookups,
      note: `resolveDeck() returned ${lookups.size} unique lookup keys; this stage replays them across physical entries to detect actual card loss.`,
    },
    {
      stage: 'buildSide input',
      codes: answered,
      lookups,
      note: 'Physical entries forwarded into buildSide(entries).',
    },
    {
      stage: 'final SimCards created',
      codes: created,
      lookups,
      note: 'SimCards created before life setup, opening hand draw, mulligan, and any gameplay.',
    },
  ]
  // Four steps need five stages, which is why the index `place + 1` stays in range. A new stage
  // needs a new entry in `STEPS`, or its transition is never built.
  const transitions = STEPS.map((step, place) =>
    buildDeckLossTransition(stages[place]!, stages[place + 1]!, step, reasons),
  )
  const causes = transitions
    .filter((step) => step.cardsLost > 0)
    .map((step) => `${nameStep(step)}: ${step.rootCause}`)
  // `totalLost` measures the way from the answered copies to the SimCards: 50 answered and 48
  // created give 2.
  return {
    ...nameDeck(deck),
    leaderCode: deck.leader_code,
    parsedUniqueCodes: parsed.entries.length,
    resolverUniqueKeys: lookups.size,
    expectedDeckCount: parsed.cards.length,
    actualDeckCount: created.length,
    totalLost: answered.length - created.length,
    overallRootCause:
      causes.join(' ') || 'No physical cards disappeared before simulator initialization in this deck.',
    snapshots: stages.map((each) => ({
      stage: each.stage,
      count: each.codes.length,
      items: buildDeckLossStageItems(each.codes, each.lookups),
      note: each.note,
    })),
    transitions,
  }
}

export function buildDeckLoss(decks: LoadedDeck[], now: Date) {
  const rows = decks.map(toRow)
  const failing = rows.filter((row) => row.totalLost > 0)
  // A row has a transition for each step, so those without loss are removed before the stages are
  // named. `distinct` then names a step once, however many decks lose cards there.
  const steps = failing.flatMap((row) => row.transitions).filter((step) => step.cardsLost > 0)
  const summary =
    failing.length > 0
      ? `Physical cards disappear before simulator initialization in ${failing.length}/${rows.length} starter decks. The physical-loss stage is ${distinct(steps.map(nameStep)).join(', ')}.`
      : 'No pre-initialization physical card loss reproduced. Any earlier mismatch is downstream of this pipeline, not parse/resolve/buildSide().'
  return { generatedAt: now.getTime(), summary, rows }
}
