import { type ConditionContext, evaluateCondition } from '@/lib/simulator/effect-text/conditions'
import type { GuidedStep, GuidedStepKind } from '@/lib/simulator/effect-text/steps'

/** Steps that never ask the player to choose. */
export const ALWAYS_DETERMINISTIC: ReadonlySet<GuidedStepKind> = new Set<GuidedStepKind>([
  'drawCards',
  'deckTopToLife',
  'lifeTopToTrash',
  'revealTopLife',
  'attachDon',
  'restDon',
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

/** Steps that resolve automatically when exactly one legal target exists. */
export const SMART_AUTO_ELIGIBLE: ReadonlySet<GuidedStepKind> = new Set<GuidedStepKind>([
  'koCharacter',
  'rest',
  'bounceToHand',
  'returnToDeck',
  'bottomDeck',
  'searchDeckToHand',
  'trashFromHand',
  'playFromTrash',
  'modifyPower',
  'setPower',
  'grantKeyword',
])

export interface EffectClassification {
  kind: 'noop' | 'auto' | 'smart' | 'choice'
  /** The steps that aren't ruled out by a failed condition. */
  executable: GuidedStep[]
  /** The executable steps that need a choice. */
  choiceSteps: GuidedStep[]
  /** The choice steps that resolve automatically when only one target is legal. */
  smartSteps: GuidedStep[]
  reason: string
}

export function isSmartAutoEligible(step: GuidedStep): boolean {
  return SMART_AUTO_ELIGIBLE.has(step.kind)
}

export function isDeterministicStep(step: GuidedStep): boolean {
  if (ALWAYS_DETERMINISTIC.has(step.kind)) return true
  switch (step.kind) {
    case 'modifyPower':
    case 'grantKeyword':
      return step.targetSide === 'self' || step.leaderOnly || takesAll(step)
    case 'setPower':
      return step.leaderOnly || takesAll(step)
    case 'koCharacter':
    case 'bottomDeck':
      return takesAll(step)
    case 'rest':
    case 'bounceToHand':
    case 'returnToDeck':
      return takesAll(step) || step.selfOnly === true || step.leaderOnly === true
    case 'searchDeckToHand':
      return step.lookAt === 1 || (step.lookAt > 0 && step.addUpTo >= step.lookAt)
    default:
      return false
  }
}

const takesAll = ({ upTo }: { upTo: number }) => upTo >= 99

/** Classifies an effect by whether the player has to decide anything on the current board. */
export function classifyEffect(steps: GuidedStep[], context: ConditionContext): EffectClassification {
  const executable = dropFailed(steps, context)
  if (executable.length === 0) {
    const reason = 'All conditions failed or no executable steps'
    return { kind: 'noop', executable, choiceSteps: [], smartSteps: [], reason }
  }
  const choiceSteps = executable.filter((step) => !isDeterministicStep(step))
  const smartSteps = choiceSteps.filter(isSmartAutoEligible)
  if (choiceSteps.length === 0) {
    const reason = 'All steps are deterministic — auto-resolved'
    return { kind: 'auto', executable, choiceSteps, smartSteps, reason }
  }
  if (smartSteps.length === choiceSteps.length) {
    const reason = `${smartSteps.length} step(s) auto-resolve when only one legal target exists`
    return { kind: 'smart', executable, choiceSteps, smartSteps, reason }
  }
  const reason = `${choiceSteps.length} step(s) need a player decision`
  return { kind: 'choice', executable, choiceSteps, smartSteps, reason }
}

/** Removes the steps whose condition is known to fail. */
function dropFailed(steps: GuidedStep[], context: ConditionContext): GuidedStep[] {
  const fails = (step: GuidedStep) => evaluateCondition(step.condition, context) === false
  return steps.filter((step, i) => {
    if (fails(step)) return false
    // In "cost: if …, effect", both cost and effect are dropped when the condition is known to fail
    const check =
      step.role === 'prerequisite' ? steps[i + 1] : step.role === 'effect' ? steps[i - 1] : undefined
    return !(check?.role === 'condition' && fails(check))
  })
}
