/*
 * Measures how well the parser copes with the cards of two decks. `buildCoverageReport` merges the
 * decks with `uniqueCards`, splits each card into timing blocks with `readBlocks`, and tallies the
 * blocks in one pass. A block is either unknown, and then described for manual review, or parsed,
 * and then classified as automatic or as needing a choice. Building a report also records its step
 * kinds through `rememberFamilies`, so a second report on the same decks finds no new ones.
 */
import type { CardLookup } from '@/lib/one-piece-cards'
import { classifyEffect, type EffectClassification } from '@/lib/simulator/effect-text/classify'
import type { ParserTrace } from '@/lib/simulator/effect-text/parse'
import { rememberFamilies } from '@/lib/simulator/effect-text/seen-families'
import type { GuidedStepKind } from '@/lib/simulator/effect-text/steps'
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'
import { BOARD, readTimingBlocks, type TimingBlock } from '@/lib/simulator/effect-text/timing-blocks'

/**
 * How much of two decks' effect text the parser understands. Each block (one timing of one card) counts as
 * one clause.
 */
export interface CoverageReport {
  /** Milliseconds since the Unix epoch. */
  computedAt: number
  /**
   * The sum of `parsedClauses` and `unknownClauses`.
   */
  totalClauses: number
  /**
   * Blocks in which something was recognised; they may still contain `raw` steps.
   */
  parsedClauses: number
  unknownClauses: number
  /**
   * Each parsed block counts either here or in `choiceResolved`, so the two add up to
   * `parsedClauses`.
   */
  autoResolved: number
  choiceResolved: number
  /**
   * This and `statusResolved` overlap with the two counts above and with each other, so they must
   * not be added to them.
   */
  triggerResolved: number
  statusResolved: number
  /** A percentage with one decimal. */
  coveragePct: number
  /**
   * Counts steps, not blocks: a block with two draws adds 2 to `drawCards`. `raw` steps are left
   * out.
   */
  knownFamilies: { family: GuidedStepKind; count: number }[]
  unknownFamilies: UnknownFamily[]
  /**
   * Unknown blocks are included, so these counts add up to `totalClauses`.
   */
  timingBreakdown: { timing: EffectTiming; count: number }[]
  mostCommonStepKinds: { kind: GuidedStepKind; count: number }[]
  /**
   * Includes cards without effect text, which add no blocks.
   */
  cardsInspected: number
  /** Step kinds that no earlier report in this browser contained. */
  newParserMatches: GuidedStepKind[]
  cardsRequiringManualReview: ManualReviewCard[]
}

/** A block in which the parser understood nothing. */
export interface UnknownFamily {
  card: string
  cardCode: string
  timing: EffectTiming
  /**
   * The start of the whole card's text, at most 280 characters, not just the text of this block.
   */
  effectText: string
  reason: string
  finalStepKinds: GuidedStepKind[]
  /** One entry for each clause. */
  acceptedKinds: (GuidedStepKind | undefined)[]
  rawCount: number
  recognizedCount: number
}

export interface ManualReviewCard {
  card: string
  cardCode: string
  timings: EffectTiming[]
}

/**
 * The key serves as a card's identity only when the lookup has no code or name of its own.
 */
type LookupMap = ReadonlyMap<string, CardLookup>

const STATUS_KINDS: ReadonlySet<GuidedStepKind> = new Set<GuidedStepKind>([
  'disableAttacker',
  'setPower',
  'modifyCost',
  'modifyPower',
  'grantKeyword',
  'rest',
  'giveRestedDon',
  'restDon',
])

/**
 * Steps that make a block count as automatic even if it also contains choices, but no `raw` steps. This
 * differs from `ALWAYS_DETERMINISTIC`: `restDon` needs no choice, but doesn't count here.
 */
const AUTO_KINDS: ReadonlySet<GuidedStepKind> = new Set<GuidedStepKind>([
  'drawCards',
  'deckTopToLife',
  'lifeTopToTrash',
  'revealTopLife',
  'attachDon',
  'returnDon',
  'conditionCheck',
  'playThisCard',
  'opponentLifeToHand',
  'deckTopToTrash',
  'setActiveCharacter',
  'setActiveDon',
  'copyPower',
  'passiveRule',
  'delayedRestOpponentDon',
])

export function buildCoverageReport(playerLookups: LookupMap, enemyLookups: LookupMap): CoverageReport {
  const computedAt = Date.now()
  const lookups = uniqueCards(playerLookups, enemyLookups)
  const kinds = new Map<GuidedStepKind, number>()
  const timings = new Map<EffectTiming, number>()
  const unknown = new Map<string, UnknownFamily>()
  const counts = {
    totalClauses: 0,
    parsedClauses: 0,
    unknownClauses: 0,
    autoResolved: 0,
    choiceResolved: 0,
    triggerResolved: 0,
    statusResolved: 0,
  }

  for (const { card, timing, trace, steps } of lookups.flatMap(readBlocks)) {
    counts.totalClauses++
    addOne(timings, timing)
    if (trace.unknown) {
      counts.unknownClauses++
      // Blocks of one card with the same timing share an entry, so `unknownFamilies` can be
      // shorter than `unknownClauses`.
      const key = `${card.cardCode} ${timing}`
      if (!unknown.has(key)) unknown.set(key, describeUnknown(card, timing, trace))
      continue
    }
    counts.parsedClauses++
    for (const { kind } of steps) if (kind !== 'raw') addOne(kinds, kind)
    // Adds at most 1 for each block, however many such steps it has.
    if (steps.some((step) => STATUS_KINDS.has(step.kind))) counts.statusResolved++
    if (timing === 'Trigger') counts.triggerResolved++
    if (isAutomatic(classifyEffect(steps, BOARD))) counts.autoResolved++
    else counts.choiceResolved++
  }

  const knownFamilies = mostFrequentFirst(kinds).map(([family, count]) => ({ family, count }))
  const unknownFamilies = [...unknown.values()]
  // Multiplying by 1000 before rounding keeps one decimal: 5 of 7 gives 714.29, then 714, then
  // 71.4. A total of 0 skips the division and yields 0.
  return {
    computedAt,
    ...counts,
    coveragePct: counts.totalClauses && Math.round((counts.parsedClauses * 1000) / counts.totalClauses) / 10,
    knownFamilies,
    unknownFamilies,
    timingBreakdown: mostFrequentFirst(timings).map(([timing, count]) => ({ timing, count })),
    mostCommonStepKinds: knownFamilies.slice(0, 10).map(({ family, count }) => ({ kind: family, count })),
    cardsInspected: lookups.length,
    newParserMatches: rememberFamilies(knownFamilies.map(({ family }) => family)),
    cardsRequiringManualReview: groupByCard(unknownFamilies),
  }
}

/** Returns the lookups of all maps, each card once. */
export function uniqueCards(...maps: LookupMap[]): CardLookup[] {
  const unique = new Map<string, CardLookup>()
  for (const [name, lookup] of maps.flatMap((map) => [...map])) {
    // Uses `||` rather than `??`, so an empty code or name also falls through to the next
    // candidate.
    const identity = lookup.card?.cardCode || lookup.code || lookup.rawName || name
    // The first lookup wins, so the player's copy is kept over the enemy's.
    if (!unique.has(identity)) unique.set(identity, lookup)
  }
  return [...unique.values()]
}

interface InspectedCard {
  card: string
  cardCode: string
  effectText: string
}

type Block = TimingBlock & { card: InspectedCard }

function readBlocks({ card, code, rawName }: CardLookup): Block[] {
  const effect = card?.effect
  if (!effect) return []
  // Shared by the card's blocks, so their entries show the same name, code and text.
  const inspected = {
    card: card.name || rawName || code || 'Unknown',
    cardCode: card.cardCode || code || '???',
    effectText: effect.slice(0, 280),
  }
  // Blocks without steps are dropped here and so don't lower the coverage.
  return readTimingBlocks(effect)
    .filter(({ hasSteps }) => hasSteps)
    .map((block) => ({ ...block, card: inspected }))
}

function describeUnknown(card: InspectedCard, timing: EffectTiming, trace: ParserTrace): UnknownFamily {
  return {
    ...card,
    timing,
    reason: 'No parser pattern matched any clause in this timing block.',
    finalStepKinds: trace.finalStepKinds,
    acceptedKinds: trace.clauseTraces.map((clause) => clause.acceptedKind),
    // A block is listed only if nothing in it was recognised
    rawCount: trace.finalStepKinds.length,
    recognizedCount: 0,
  }
}

/**
 * Decides mixed blocks, too. "Draw 1 card; K.O. 1 of your opponent's Characters" is automatic if
 * the draw is executable, since `drawCards` is in `AUTO_KINDS` and the remaining choice isn't
 * `raw`.
 */
function isAutomatic({ kind, executable, choiceSteps }: EffectClassification): boolean {
  if (kind === 'auto' || kind === 'noop') return true
  return (
    choiceSteps.every((step) => step.kind !== 'raw') && executable.some((step) => AUTO_KINDS.has(step.kind))
  )
}

function groupByCard(unknownFamilies: UnknownFamily[]): ManualReviewCard[] {
  const cards = new Map<string, ManualReviewCard>()
  for (const { card, cardCode, timing } of unknownFamilies) {
    const known = cards.get(cardCode)
    // Extends the entry already in the map, so a card with two unknown timings is listed once with
    // both.
    if (known) known.timings.push(timing)
    else cards.set(cardCode, { card, cardCode, timings: [timing] })
  }
  return [...cards.values()]
}

function addOne<Key>(counts: Map<Key, number>, key: Key): void {
  counts.set(key, (counts.get(key) ?? 0) + 1)
}

function mostFrequentFirst<Key>(counts: Map<Key, number>): [Key, number][] {
  // Sorts a copy. The sort is stable, so kinds with equal counts stay in the order in which they
  // were first met.
  return [...counts].sort(([, a], [, b]) => b - a)
}
