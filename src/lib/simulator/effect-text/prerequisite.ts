/*
 * Splits a clause at its first colon and reads both halves with the same matchers, since a cost is
 * worded like any other action. `requiresPrevious` ties each later step to the one right before
 * it, so the order payment, condition, effect must stay: declining the payment also stops what
 * follows.
 */
import { splitCondition } from '@/lib/simulator/effect-text/condition-split'
import { describeCondition, ifConditionPassed } from '@/lib/simulator/effect-text/conditions'
import { toClause, unreadStep } from '@/lib/simulator/effect-text/matcher'
import { readStep } from '@/lib/simulator/effect-text/patterns'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'

/**
 * Parses "cost: effect" into steps that pay the cost, check the effect's condition (if any) and run the
 * effect. Returns `undefined` if no matcher recognises the cost.
 */
export function parsePrerequisiteClause(text: string, inOptionalBody: boolean): GuidedStep[] | undefined {
  const colon = text.indexOf(':')
  if (colon < 0) return undefined
  const costText = text.slice(0, colon).trim()
  const effectText = text.slice(colon + 1).trim()
  if (!costText || !effectText) return undefined

  // "You may" goes first because the tags are only stripped from the start: "You may [X] rest this
  // card" becomes "rest this card".
  const payment = costText.replace(/^you\s+may\s+/i, '').replace(/^(?:\[[^\]]*\]\s*)+/, '')
  const cost = readStep(toClause(payment, inOptionalBody))
  if (!cost) return undefined
  const steps: GuidedStep[] = [{ ...cost, optional: true, role: 'prerequisite', raw: costText }]

  const { body, condition } = splitCondition(effectText)
  // The matchers see only the body, but the fallback step gets the full effect text, with the
  // words of the condition.
  const effect: GuidedStep = {
    ...(readStep(toClause(body, inOptionalBody)) ?? unreadStep(toClause(effectText, inOptionalBody))),
    requiresPrevious: true,
    role: 'effect',
  }
  if (condition) {
    steps.push({
      kind: 'conditionCheck',
      text: describeCondition(condition),
      raw: effectText,
      optional: false,
      confidence: 1,
      condition,
      requiresPrevious: true,
      role: 'condition',
    })
    effect.condition = ifConditionPassed()
  }
  steps.push(effect)
  return steps
}
