/*
 * Finds the dialog of a guided step by looking up its `kind` in a table of builder functions. The
 * chosen builder gets the step, the host and the progress, and returns the dialog as data. The
 * lookup itself changes nothing, so operations run only once an answer from the dialog is sent.
 */
import type { GuidedStep, GuidedStepKind } from '@/lib/simulator/effect-text/steps'
import type { StepProgress } from '../effect-state'
import type { EffectHost } from '../host'
import {
  BounceToHandStep,
  DisableAttackerStep,
  KoCharacterStep,
  MoveCharacterToLifeStep,
  RestStep,
  ReturnToDeckStep,
} from './character-steps'
import { DeckLookStep, DrawStep, SearchDeckToHandStep } from './deck-steps'
import { AttachDonStep, GiveDonStep, RestDonStep, ReturnDonStep } from './don-steps'
import {
  DeckTopToLifeStep,
  HandToLifeStep,
  LifeToHandStep,
  LifeTopToTrashStep,
  RevealTopLifeStep,
} from './life-steps'
import { ConditionCheckStep, RawStep } from './manual-steps'
import { GrantKeywordStep, ModifyCostStep, ModifyPowerStep, SetPowerStep } from './modifier-steps'
import type { DialogOf, StepDialog } from './step-dialog'
import {
  AddFromTrashStep,
  PlayFromTrashStep,
  PlayThisCardStep,
  SelectFromTrashPlayOrLifeStep,
  TrashFromHandStep,
} from './trash-steps'

/**
 * The mapped type ties each key to a builder for the same kind, so an entry whose builder needs
 * another kind's fields doesn't compile. The `?` makes entries optional: a new kind compiles
 * without one and then has no dialog.
 */
const STEP_DIALOGS: { [Kind in GuidedStepKind]?: DialogOf<Kind> } = {
  lifeToHand: LifeToHandStep,
  handToLife: HandToLifeStep,
  deckTopToLife: DeckTopToLifeStep,
  lifeTopToTrash: LifeTopToTrashStep,
  revealTopLife: RevealTopLifeStep,
  lifeToFaceUp: RevealTopLifeStep,
  drawCards: DrawStep,
  deckLook: DeckLookStep,
  searchDeckToHand: SearchDeckToHandStep,
  koCharacter: KoCharacterStep,
  rest: RestStep,
  moveCharacterToLife: MoveCharacterToLifeStep,
  bounceToHand: BounceToHandStep,
  returnToDeck: ReturnToDeckStep,
  disableAttacker: DisableAttackerStep,
  playFromTrash: PlayFromTrashStep,
  playThisCard: PlayThisCardStep,
  addCardFromTrashToHand: AddFromTrashStep,
  selectFromTrashPlayOrLife: SelectFromTrashPlayOrLifeStep,
  trashFromHand: TrashFromHandStep,
  giveRestedDon: GiveDonStep,
  attachDon: AttachDonStep,
  restDon: RestDonStep,
  returnDon: ReturnDonStep,
  setPower: SetPowerStep,
  modifyCost: ModifyCostStep,
  modifyPower: ModifyPowerStep,
  grantKeyword: GrantKeywordStep,
  conditionCheck: ConditionCheckStep,
  raw: RawStep,
}

/**
 * Returns the dialog of a step. Kinds that aren't in the table have no dialog: the player carries them out by
 * hand, then skips them.
 */
export function dialogFor(
  step: GuidedStep,
  host: EffectHost,
  progress: StepProgress,
): StepDialog | undefined {
  // Indexing by a union of kinds gives a union of functions, which TypeScript lets you call only
  // with a step that fits all of them at once. The cast holds because the key comes from the very
  // step that is passed on.
  const describe = STEP_DIALOGS[step.kind] as
    | ((step: GuidedStep, host: EffectHost, progress: StepProgress) => StepDialog)
    | undefined
  return describe?.(step, host, progress)
}
