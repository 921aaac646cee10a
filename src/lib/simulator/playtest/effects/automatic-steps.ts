import { pluralize } from '@/lib/base/pluralize'
import type { BoardSide } from '@/lib/dozad-rules'
import { type ConditionContext, evaluateCondition } from '@/lib/simulator/effect-text/conditions'
import {
  ANY_OPPONENT,
  collapseSpaces,
  DON,
  NUM,
  phrase,
  trimFullStops,
  UP_TO,
} from '@/lib/simulator/effect-text/phrases'
import type { GuidedStep, GuidedStepKind, StepOfKind } from '@/lib/simulator/effect-text/steps'
import type { Table } from '../table'
import { deckTopToLife, drawCards, playThisCard, revealTopLife, trashTopLife } from './card-effects'
import { attachDonFromPool, restDon, returnDon, stateOfNewDon } from './don-effects'

type AutomaticStep<Step> = {
  /** Matches a clause only if the step does everything that the clause says. */
  wording: RegExp
  apply: (table: Table, side: BoardSide, step: Step, uid: string) => void
  /** Describes for the player what the enemy did. */
  summarize: (step: Step) => string
}

/** The card whose effect the steps belong to. */
type Source = { side: BoardSide; uid: string }

const DON_CARDS = `${DON}(?: cards?)?`

const AUTOMATIC_STEPS: { [Kind in GuidedStepKind]?: AutomaticStep<StepOfKind<Kind>> } = {
  drawCards: {
    wording: phrase`^draw ${NUM} cards?$`,
    apply: drawCards,
    summarize: ({ n }) => `drew ${pluralize(n, 'card')}`,
  },
  deckTopToLife: {
    wording: phrase`^add ${UP_TO}${NUM} cards? from the top of your deck to the top of your life(?: cards?)?$`,
    apply: deckTopToLife,
    summarize: ({ n }) => `added ${n} to life`,
  },
  lifeTopToTrash: {
    wording: phrase`^trash ${UP_TO}${NUM} cards? from the top of (?:${ANY_OPPONENT}|your) life(?: cards?)?$`,
    apply: (table, side, { n, targetSide }) => trashTopLife(table, side, { n, whose: targetSide }),
    summarize: ({ n }) => `trashed ${n} from life`,
  },
  revealTopLife: {
    wording: phrase`^reveal ${UP_TO}${NUM} cards? from the top of your life(?: cards?)?$`,
    apply: revealTopLife,
    summarize: () => 'revealed top of life',
  },
  attachDon: {
    wording: phrase`^add ${UP_TO}${NUM} ${DON_CARDS} from your ${DON} deck(?: rested| and rest (?:it|them)| and set (?:it|them) as active)?$`,
    apply: (table, side, step) => attachDonFromPool(table, side, { n: step.n, state: stateOfNewDon(step) }),
    summarize: ({ n }) => `attached ${n} DON!!`,
  },
  restDon: {
    wording: phrase`^rest ${NUM} (?:of your )?${DON_CARDS}$`,
    apply: restDon,
    summarize: ({ n }) => `rested ${n} DON!!`,
  },
  returnDon: {
    wording: phrase`^(?:${DON} ?[-−–] ?\d+|return ${NUM} ${DON_CARDS} from your field to your ${DON} deck)$`,
    apply: (table, side, { n }) => returnDon(table, side, { n, sparesAttached: true }),
    summarize: ({ n }) => `returned ${n} DON!!`,
  },
  playThisCard: {
    wording: /^play this (?:card|character(?: card)?)(?: from your (?:hand|trash))?(?: rested)?$/i,
    apply: (table, side, { state }, uid) => playThisCard(table, side, { uid, rested: state === 'rested' }),
    summarize: () => 'played it',
  },
}

const automationOf = (step: GuidedStep) => AUTOMATIC_STEPS[step.kind] as AutomaticStep<GuidedStep> | undefined

/** Whether the step does everything that its text says. Always true for steps that aren't automatic. */
export function isWhole(step: GuidedStep): boolean {
  const wording = automationOf(step)?.wording
  const words = collapseSpaces(step.raw.replace(/\([^()]*\)/g, '')).replace(/^you may /i, '')
  return !wording || wording.test(trimFullStops(words))
}

export const isSequel = ({ requiresPrevious, condition }: GuidedStep) =>
  requiresPrevious || condition?.kind === 'previousStepExecuted'

/**
 * Returns the steps that can run without asking the player. Stricter than `isDeterministicStep`: steps that
 * this board can't apply are left to the player, and so are steps whose condition can't be decided from
 * `facts`.
 */
export function withoutQuestions(
  steps: readonly GuidedStep[],
  facts: ConditionContext,
  side: BoardSide,
): GuidedStep[] {
  const taken: GuidedStep[] = []
  for (const [place, step] of steps.entries()) {
    const previousOutcome = place > 0 && taken.at(-1) === steps[place - 1] ? 'executed' : 'skipped'
    const isDue =
      (!isSequel(step) || previousOutcome === 'executed') &&
      evaluateCondition(step.condition, { ...facts, previousOutcome }) === true &&
      // Before the card is played, the player may have to make room, and earlier steps are usually its cost
      (step.kind !== 'playThisCard' || (side === 'enemy' && taken.length === place))
    if (isDue && summarizeStep(step) && isWhole(step)) taken.push(step)
  }
  return taken
}

/** Describes what the step does, or returns `undefined` if it can't run without the player. */
export function summarizeStep(step: GuidedStep): string | undefined {
  return step.kind === 'conditionCheck' ? 'checked condition' : automationOf(step)?.summarize(step)
}

/** Runs the steps without asking: optional steps and "up to" amounts are applied in full. */
export function autoExecuteSteps(table: Table, steps: GuidedStep[], { side, uid }: Source): void {
  for (const step of steps) automationOf(step)?.apply(table, side, step, uid)
}
