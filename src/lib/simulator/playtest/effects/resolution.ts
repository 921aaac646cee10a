// Runs an effect's steps strictly in order. The player can't go back to an earlier one.
import { describeCondition, evaluateCondition } from '@/lib/simulator/effect-text/conditions'
import type { GuidedStep } from '@/lib/simulator/effect-text/steps'
import { logBattle, type OnSide, type Table } from '../table'
import type { Resolution, ResolutionRequest, StepOutcome, StepProgress } from './effect-state'
import { conditionFacts, effectHost } from './host'
import { performOperation } from './host-operations'
import { closingWords } from './outcomes'
import type { StepAction, StepAnswer } from './steps/step-dialog'

const FRESH: StepProgress = { lookedAt: [], picksMade: 0, wasRefused: false }

/** Returns `undefined` once all steps have ended. */
export function currentStep({ request, outcomes }: Resolution): GuidedStep | undefined {
  return request.steps[outcomes.length]
}

function log(table: Table, { side }: Resolution, text: string): void {
  logBattle(table, text, undefined, side)
}

export function openResolution(
  table: Table,
  { request, side = 'player' }: OnSide & { request: ResolutionRequest },
): void {
  closeResolution(table)
  beginStep(table, { id: table.chance.nextId(), request, side, outcomes: [], progress: FRESH })
}

function beginStep(table: Table, resolution: Resolution): void {
  const step = currentStep(resolution)
  const outcome = step && settleWithoutPlayer(table, resolution, step)
  if (outcome) {
    endStep(table, resolution, outcome)
    return
  }
  const lookedAt = effectHost(table.state, resolution.side).peekDeckTop(depthOfLook(step))
  table.set({ resolution: { ...resolution, progress: { ...FRESH, lookedAt } } })
}

function endStep(table: Table, resolution: Resolution, outcome: StepOutcome): void {
  beginStep(table, { ...resolution, outcomes: [...resolution.outcomes, outcome] })
}

function depthOfLook(step: GuidedStep | undefined): number {
  if (step?.kind === 'deckLook') return step.n
  return step?.kind === 'searchDeckToHand' ? step.lookAt : 0
}

/**
 * Ends a step without the player if its condition or the previous step's outcome decides it. The condition is
 * evaluated when the step begins, on the boards as the previous step left them.
 */
function settleWithoutPlayer(
  table: Table,
  resolution: Resolution,
  step: GuidedStep,
): StepOutcome | undefined {
  const { request, side, outcomes } = resolution
  const previousOutcome = outcomes.at(-1)
  const number = outcomes.length + 1
  const tell = (text: string) => log(table, resolution, `${request.cardName}: ${text}`)

  if (step.requiresPrevious && previousOutcome && previousOutcome !== 'executed') {
    tell(`Step ${number} skipped because the previous step did not execute.`)
    return 'skipped'
  }
  if (!step.condition) return undefined
  const facts = { ...conditionFacts(effectHost(table.state, side)), previousOutcome }
  const holds = evaluateCondition(step.condition, facts)
  if (holds === null) return undefined
  if (!holds) {
    tell(`${describeCondition(step.condition)}. Condition not satisfied. Step ${number} skipped.`)
    return 'condition_failed'
  }
  tell(`${describeCondition(step.condition)}. Condition passed.`)
  return step.kind === 'conditionCheck' ? 'executed' : undefined
}

/**
 * Applies the player's answer to the current step. If none of its changes is possible, the step stays open.
 */
export function resolveStep(table: Table, { stepActions, outcome }: StepAnswer): void {
  const { resolution } = table.state
  if (!resolution || !currentStep(resolution)) return
  const done = stepActions.filter((deed) => carryOut(table, resolution, deed))
  const wasRefused = stepActions.length > 0 && done.length === 0
  if (outcome && !wasRefused) {
    endStep(table, resolution, outcome)
    return
  }
  const picksMade = resolution.progress.picksMade + (wasRefused ? 0 : 1)
  table.set({ resolution: { ...resolution, progress: { ...resolution.progress, picksMade, wasRefused } } })
}

function carryOut(table: Table, resolution: Resolution, { operation, lines }: StepAction): boolean {
  if (operation && !performOperation(table, resolution.side, operation)) return false
  for (const line of lines) log(table, resolution, line)
  return true
}

/** Handles the button "Finish Effect" after the last step, and "Finish / Cancel" before it. */
export function finishResolution(table: Table): void {
  const { resolution } = table.state
  if (!resolution) return
  const { cardName, timing } = resolution.request
  const words = currentStep(resolution) ? 'skipped.' : closingWords(resolution.outcomes)
  log(table, resolution, `${cardName} ${timing} ${words}`)
  closeResolution(table)
}

/** Closes the resolution. Every way of ending it calls this function, so `onResolved` runs exactly once. */
export function closeResolution(table: Table): void {
  const onResolved = table.state.resolution?.request.onResolved
  table.set({ resolution: null })
  if (onResolved) table.run(onResolved)
}
