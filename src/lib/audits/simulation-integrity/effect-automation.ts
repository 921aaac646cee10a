/*
 * Estimates how much of the cards' effect text the simulator can resolve without help. Each card's
 * text is split into timing blocks, and describeBlock turns each block into a row with its class,
 * its projected triggers and an impact score. rateImpact then needs all the rows at once to set
 * their High, Medium or Low. buildEffectAutomation counts the classes and picks the most pressing
 * gaps, and the JSON export and the filter work from those finished rows.
 */
import { pctOf } from '@/lib/simulator/attack-log/attack-decision-log'
import type { EffectTiming } from '@/lib/simulator/effect-text/timing'
import { readTimingBlocks, type TimingBlock } from '@/lib/simulator/effect-text/timing-blocks'
import { AUTOMATION_CLASSES, type AutomationClass, classifyBlock, suggestTier } from './automation-class'
import { countCopies, deckNamesOf, type Examination, type ExaminedCard, setFromCode } from './deck-cards'

/**
 * Factors of the impact score: with all else equal, a gap in a Trigger effect scores 1.5 times one
 * in an OnKO effect.
 */
const TIMING_WEIGHTS: Record<EffectTiming, number> = {
  OnPlay: 1.4,
  WhenAttacking: 1.2,
  OnKO: 1,
  Trigger: 1.5,
  ActivateMain: 1.1,
  EndOfYourTurn: 1,
  EndOfOpponentsTurn: 1,
}

type Impact = 'High' | 'Medium' | 'Low'

/** No game is played: `games` only multiplies the copies. */
export type AutomationInput = Examination<null> & { games: number }
export type EffectAutomationRow = ReturnType<typeof describeBlock>
export type EffectAutomationReport = ReturnType<typeof buildEffectAutomation>

/**
 * `impact` is only a placeholder here, since it depends on the other rows; rateImpact replaces it.
 * The score is divided only above 50 codes, so 100 codes halve it. It uses codeCount and not the
 * cards reached, so a cancelled run doesn't inflate its scores.
 */
function describeBlock(card: ExaminedCard<null>, block: TimingBlock, { games, codeCount }: AutomationInput) {
  const [classification, failureReason] = classifyBlock(block)
  const stepKinds = block.trace.finalStepKinds
  const rawCount = stepKinds.filter((kind) => kind === 'raw').length
  const recognizedCount = stepKinds.length - rawCount
  // Distinct deck names, so two decks of the same name count as one in the weight.
  const decks = deckNamesOf(card)
  const occurrences = countCopies(card.references)
  const { gap } = AUTOMATION_CLASSES[classification]
  // 4 copies in 2 decks, On Play and partially automated: 4 × 2 × 1.4 × 0.5 × 100 = 560. A gap of
  // 0 makes the whole product 0.
  const weight = occurrences * decks.length * TIMING_WEIGHTS[block.timing] * gap * 100
  return {
    cardName: card.row?.name || '(unknown)',
    cardCode: card.code,
    cardType: card.row?.type || '?',
    set: card.row?.set_code || setFromCode(card.code),
    timing: block.timing,
    effectText: block.trace.timingBody?.slice(0, 280) ?? '',
    classification,
    suggestedTier: suggestTier(block.steps),
    stepKinds,
    rawCount,
    recognizedCount,
    decks,
    deckSources: [...new Set(card.references.map((one) => one.deckSource))],
    occurrences,
    games,
    ...project(classification, occurrences * games, recognizedCount / Math.max(1, stepKinds.length)),
    impact: 'Low' as Impact,
    impactScore: Math.round(weight / Math.max(1, codeCount / 50)),
    failureReason,
  }
}

/**
 * Splits the triggers so that automated, manual and skipped add up to `triggered`. Each copy is
 * taken to trigger once per game.
 */
function project(classification: AutomationClass, triggered: number, recognizedShare: number) {
  // 40 triggers with 2 of 3 clauses recognized give 27 automated, and the other 13 end up as
  // skipped.
  const partly = classification === 'PARTIALLY_AUTOMATED' ? Math.round(triggered * recognizedShare) : 0
  const automated = classification === 'FULLY_AUTOMATED' ? triggered : partly
  const manual = classification === 'MANUAL_RESOLUTION_REQUIRED' ? triggered : 0
  const resolved = automated + manual
  return { triggered, resolved, automated, manual, skipped: triggered - resolved }
}

/**
 * Rates each row relative to the others, with minimum scores for "High" and "Medium". Automated rows score 0
 * and stay "Low".
 */
function rateImpact(rows: EffectAutomationRow[]): EffectAutomationRow[] {
  const scores = rows.map((row) => row.impactScore).sort((a, b) => b - a)
  // `scores` runs from high to low, so a share of 0.25 reads the score a quarter of the way down.
  // Without rows the index finds nothing and 0 is used.
  const scoreAt = (share: number) => scores[Math.floor(scores.length * share)] ?? 0
  // For the scores 1120, 300, 90, 70, 40, 30, 10 and 0, High starts at 90 and Medium at 40. If all
  // scores are small, the minimums 60 and 25 apply, so a run with only minor gaps has no High row.
  const [high, medium] = [Math.max(scoreAt(0.25), 60), Math.max(scoreAt(0.5), 25)]
  const impactOf = (score: number): Impact => (score >= high ? 'High' : score >= medium ? 'Medium' : 'Low')
  return rows.map((row) => ({ ...row, impact: impactOf(row.impactScore) }))
}

/**
 * Returns a sorted copy; the report's own rows stay in the order of the cards.
 */
export const byImpact = (rows: EffectAutomationRow[]) =>
  rows.toSorted((a, b) => b.impactScore - a.impactScore)

const ofClass = (rows: EffectAutomationRow[], wanted: AutomationClass) =>
  rows.filter(({ classification }) => classification === wanted)

export function buildEffectAutomation(input: AutomationInput, now: Date) {
  // A card gives one row per timing block, so a card with two timings counts twice in the class
  // totals and in the coverage.
  const rows = rateImpact(
    input.cards.flatMap((card) =>
      readTimingBlocks(card.row?.effect).map((block) => describeBlock(card, block, input)),
    ),
  )
  // Counts rows, whatever their copies. Only fully automated rows raise the coverage percentage,
  // which is null when there are no rows.
  const count = (wanted: AutomationClass) => ofClass(rows, wanted).length
  const summary = {
    generatedAt: now.toISOString(),
    games: input.games,
    decksAudited: input.decks.length,
    totalRefs: input.totalRefs,
    uniqueCards: input.cards.length,
    totalEffectsSeen: rows.reduce((sum, row) => sum + row.triggered, 0),
    uniqueEffectsSeen: rows.length,
    fullyAutomated: count('FULLY_AUTOMATED'),
    partiallyAutomated: count('PARTIALLY_AUTOMATED'),
    manual: count('MANUAL_RESOLUTION_REQUIRED'),
    skipped: count('SKIPPED'),
    unsupported: count('UNSUPPORTED'),
    automationCoveragePct: rows.length === 0 ? null : pctOf(count('FULLY_AUTOMATED'), rows.length),
  }
  // Filtered before the cut to 50, so that finished effects can't fill up the list of priorities.
  const gaps = rows.filter(({ classification }) => classification !== 'FULLY_AUTOMATED')
  return { summary, rows, topPriority: byImpact(gaps).slice(0, 50) }
}

/**
 * The lists repeat rows that rawData also holds. Partially automated rows have no list of their
 * own, but appear in rawData and, if they rank high enough, among the priorities.
 */
export function toAutomationJson({ summary, rows, topPriority }: EffectAutomationReport) {
  const { fullyAutomated: fully, partiallyAutomated: partial, manual, skipped, unsupported } = summary
  return {
    summary,
    coverage: { fully, partial, manual, skipped, unsupported },
    topPriorityEffects: topPriority,
    skippedEffects: ofClass(rows, 'SKIPPED'),
    manualEffects: ofClass(rows, 'MANUAL_RESOLUTION_REQUIRED'),
    unsupportedEffects: ofClass(rows, 'UNSUPPORTED'),
    rawData: rows,
  }
}

export function filterEffects(rows: EffectAutomationRow[], filter: string) {
  // A blank filter becomes an empty text, which each field contains, so all rows stay.
  const wanted = filter.trim().toLowerCase()
  return rows.filter(({ cardCode, cardName, set, timing, classification }) =>
    [cardCode, cardName, set, timing, AUTOMATION_CLASSES[classification].label].some((text) =>
      text.toLowerCase().includes(wanted),
    ),
  )
}
