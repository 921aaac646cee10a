/*
 * Sorts a parsed timing block into one of five automation classes, with a reason for each class
 * except the full one. classifyBlock first judges the trace's step kinds, where `raw` marks a
 * clause that no pattern matched, and asks classifyEffect only when at least one kind isn't raw.
 * suggestTier works apart from that: it rates the steps by the two sets of step kinds alone.
 */
import { classifyEffect } from '@/lib/simulator/effect-text/classify'
import type { GuidedStep, GuidedStepKind } from '@/lib/simulator/effect-text/steps'
import { BOARD, type TimingBlock } from '@/lib/simulator/effect-text/timing-blocks'

/** `gap` is how much of such an effect is left to automate, from 0 to 1. */
export const AUTOMATION_CLASSES = {
  FULLY_AUTOMATED: { label: 'Fully Automated', gap: 0 },
  PARTIALLY_AUTOMATED: { label: 'Partially Automated', gap: 0.5 },
  MANUAL_RESOLUTION_REQUIRED: { label: 'Manual Resolution Required', gap: 0.75 },
  UNSUPPORTED: { label: 'Unsupported', gap: 1 },
  SKIPPED: { label: 'Skipped', gap: 0.6 },
}

export type AutomationClass = keyof typeof AUTOMATION_CLASSES

export function classifyBlock({ trace, steps }: TimingBlock): [AutomationClass, failureReason: string] {
  const total = trace.finalStepKinds.length
  const raw = trace.finalStepKinds.filter((kind) => kind === 'raw').length
  // Must come before the next check: without any kinds, 0 raw of 0 would count as "all raw" and
  // give UNSUPPORTED.
  if (total === 0 && steps.length === 0) return ['SKIPPED', 'Timing block found but no steps parsed.']
  if (raw === total) return ['UNSUPPORTED', 'No parser pattern matched any clause.']
  const { kind, choiceSteps } = classifyEffect(steps, BOARD)
  if (kind === 'noop') return ['SKIPPED', 'Classifier returned no-op after filtering.']
  // With the kinds drawCards, raw and rest this gives "1 of 3 clauses unparsed."
  if (raw > 0) return ['PARTIALLY_AUTOMATED', `${raw} of ${total} clauses unparsed.`]
  // `raw` is 0 by now, so this can only find raw steps inside a choice that the trace didn't list.
  if (kind === 'choice' && choiceSteps.some((step) => step.kind === 'raw')) {
    return ['MANUAL_RESOLUTION_REQUIRED', 'Choice contains unparseable steps.']
  }
  return ['FULLY_AUTOMATED', '']
}

const TIER1_KINDS = new Set<GuidedStepKind>([
  'drawCards',
  'deckTopToLife',
  'lifeTopToTrash',
  'revealTopLife',
  'attachDon',
  'restDon',
  'returnDon',
  'deckTopToTrash',
  'modifyPower',
  'setPower',
  'grantKeyword',
  'rest',
  'playThisCard',
  'conditionCheck',
  'passiveRule',
])

const TIER2_KINDS = new Set<GuidedStepKind>([
  'koCharacter',
  'bounceToHand',
  'modifyCost',
  'setActiveCharacter',
  'setActiveDon',
  'copyPower',
  'opponentLifeToHand',
  'giveRestedDon',
  'delayedRestOpponentDon',
  'disableAttacker',
])

/**
 * The hardest step decides: drawCards alone is Tier 1, drawCards with koCharacter is Tier 2, and
 * one kind outside both sets, such as raw, makes the whole effect Tier 3.
 */
export function suggestTier(steps: GuidedStep[]): string {
  if (steps.length === 0) return '—'
  if (steps.every(({ kind }) => TIER1_KINDS.has(kind))) return 'Tier 1'
  return steps.every(({ kind }) => TIER1_KINDS.has(kind) || TIER2_KINDS.has(kind)) ? 'Tier 2' : 'Tier 3'
}
