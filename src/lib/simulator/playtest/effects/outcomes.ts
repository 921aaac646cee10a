/*
 * Turns the outcomes of an effect's steps into a sentence, a tone and the last words for the
 * battle log. One executed step is enough for the positive result in each of them; the other
 * outcomes matter only without it.
 */
import type { StepOutcome } from './effect-state'

export type OutcomeTone = 'good' | 'warn' | 'bad' | 'neutral'

export const OUTCOME_META: Record<StepOutcome, { label: string; tone: OutcomeTone; isDecision: boolean }> = {
  executed: { label: 'Executed', tone: 'good', isDecision: true },
  skipped: { label: 'Skipped', tone: 'neutral', isDecision: true },
  condition_failed: { label: 'Condition failed', tone: 'warn', isDecision: true },
  no_valid_targets: { label: 'No valid targets', tone: 'bad', isDecision: false },
  manual_required: { label: 'Manual', tone: 'warn', isDecision: false },
}

export function summarySentence(outcomes: StepOutcome[]): string {
  const areAll = (wanted: StepOutcome) => outcomes.every((outcome) => outcome === wanted)
  if (outcomes.includes('executed')) return 'Effect resolved.'
  if (areAll('condition_failed')) return 'Effect not applied — condition not met.'
  if (areAll('no_valid_targets')) return 'Effect had no legal targets.'
  if (areAll('skipped')) return 'Effect skipped.'
  // Reached by mixtures: skipped plus manual gives the manual wording, skipped plus no valid
  // targets gives the plain one.
  return outcomes.includes('manual_required') ? 'Finished — manual parts noted.' : 'Finished.'
}

export function summaryTone(outcomes: StepOutcome[]): OutcomeTone {
  if (outcomes.includes('executed')) return 'good'
  // Tested before the `bad` case, so a failed condition together with a step without targets gives
  // `warn`.
  if (outcomes.includes('condition_failed')) return 'warn'
  return outcomes.some((outcome) => !OUTCOME_META[outcome].isDecision) ? 'bad' : 'neutral'
}

/** Returns the end of the last line that the battle log shows for an effect. */
export function closingWords(outcomes: StepOutcome[]): string {
  if (outcomes.includes('executed')) return 'resolved.'
  // One decided step suffices: skipped plus manual reads "no action taken", manual alone "nothing
  // automated".
  const hasDecided = outcomes.some((outcome) => OUTCOME_META[outcome].isDecision)
  return hasDecided ? 'finished — no action taken.' : 'finished — nothing automated.'
}
