import { counted } from '@/lib/base/counted'
import type { BoardSide } from '@/lib/dozad-rules'
import type { GuidedStep, GuidedStepKind, StepOfKind } from '@/lib/simulator/effect-text/steps'
import type { Table } from '../table'
import { deckTopToLife, drawCards, revealTopLife, trashTopLife } from './card-effects'
import { attachDonFromPool, restDon, returnDon } from './don-effects'

type AutomaticStep<Step> = {
  apply: (table: Table, side: BoardSide, step: Step) => void
  /** Tells the player what the enemy did. */
  summarize: (step: Step) => string
}

const AUTOMATIC_STEPS: { [Kind in GuidedStepKind]?: AutomaticStep<StepOfKind<Kind>> } = {
  drawCards: { apply: drawCards, summarize: ({ n }) => `drew ${counted(n, 'card')}` },
  deckTopToLife: { apply: deckTopToLife, summarize: ({ n }) => `added ${n} to life` },
  lifeTopToTrash: {
    apply: (table, side, { n, targetSide }) => trashTopLife(table, side, { n, whose: targetSide }),
    summarize: ({ n }) => `trashed ${n} from life`,
  },
  revealTopLife: { apply: revealTopLife, summarize: () => 'revealed top of life' },
  attachDon: { apply: attachDonFromPool, summarize: ({ n }) => `attached ${n} DON!!` },
  restDon: { apply: restDon, summarize: ({ n }) => `rested ${n} DON!!` },
  returnDon: {
    apply: (table, side, { n }) => returnDon(table, side, { n, sparesAttached: true }),
    summarize: ({ n }) => `returned ${n} DON!!`,
  },
}

const automationOf = (step: GuidedStep) => AUTOMATIC_STEPS[step.kind] as AutomaticStep<GuidedStep> | undefined

/** Narrower than "deterministic": a step that this board can't apply is put to the player, not passed over. */
export function needsNobody(step: GuidedStep): boolean {
  return summarizeStep(step) !== undefined || step.kind === 'passiveRule'
}

/** Nothing for a step that the enemy can't take by itself. */
export function summarizeStep(step: GuidedStep): string | undefined {
  return step.kind === 'conditionCheck' ? 'checked condition' : automationOf(step)?.summarize(step)
}

/** Never asks: optional steps and "up to" amounts are applied in full. */
export function autoExecuteSteps(table: Table, steps: GuidedStep[], side: BoardSide): void {
  for (const step of steps) automationOf(step)?.apply(table, side, step)
}
