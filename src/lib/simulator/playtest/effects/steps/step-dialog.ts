// Describes a step's dialog as data: its labels, the possible choices, and the answer that each choice sends.
import type { GuidedStepKind, StepOfKind } from '@/lib/simulator/effect-text/steps'
import type { DeckDestination } from '../card-effects'
import type { StepOutcome, StepProgress } from '../effect-state'
import type { EffectHost, EffectTargetView } from '../host'
import type { HostOperation } from '../host-operations'
import type { TargetRow } from './targets'

/** One part of an answer. If it has an `operation`, the lines are logged only if that changes something. */
export type StepAction = { operation?: HostOperation; lines: string[] }

/** Without an `outcome`, the step stays open for another pick. */
export type StepAnswer = { stepActions: StepAction[]; outcome?: StepOutcome }

export type StepButton = { label: string; answer: StepAnswer; disabled?: boolean; isSecondary?: boolean }

export type ButtonsDialog = {
  form: 'buttons'
  intro?: string
  quote?: string
  /** The text shown if there is nothing to choose. */
  empty?: string
  buttons: StepButton[]
  /** The text under the buttons. */
  note?: string
}

export type PickDialog = {
  form: 'pick'
  intro?: string
  targets: TargetRow[]
  hidesUnknownCost?: boolean
  answerFor: (target: TargetRow) => StepAnswer
  buttons?: StepButton[]
}

export type PickThenPlaceDialog = {
  form: 'pickThenPlace'
  intro?: string
  targets: TargetRow[]
  /** Returns the second stage. Its `facts` are shown beside the card's name. */
  placesFor: (target: TargetRow) => Omit<ButtonsDialog, 'form'> & { facts: string[] }
  backLabel: string
}

export type ToggleDialog = {
  form: 'toggle'
  intro: string
  cards: EffectTargetView[]
  limit: number
  chosenTag: string
  unchosenTag?: string
  /** Receives the cards in the order in which they were chosen. */
  confirm: (chosen: EffectTargetView[]) => StepButton
}

export type PlaceEachDialog = {
  form: 'placeEach'
  intro: string
  cards: EffectTargetView[]
  /** Receives the chosen destinations by the cards' uids. */
  confirm: (destinations: ReadonlyMap<string, DeckDestination>) => StepButton
}

export type StepDialog = ButtonsDialog | PickDialog | PickThenPlaceDialog | ToggleDialog | PlaceEachDialog

export type DialogOf<Kind extends GuidedStepKind> = (
  step: StepOfKind<Kind>,
  host: EffectHost,
  progress: StepProgress,
) => StepDialog

export const SKIP: StepAnswer = { stepActions: [], outcome: 'skipped' }

export function executed(operation: HostOperation, ...lines: string[]): StepAnswer {
  return { stepActions: [{ operation, lines }], outcome: 'executed' }
}

/** Returns an answer that ends the step without changing a board. */
export function noted(outcome: StepOutcome, ...lines: string[]): StepAnswer {
  return { stepActions: [{ lines }], outcome }
}

/** Returns a dialog with one button. `obstacle` disables it and is shown as the reason. */
export function oneButton(label: string, answer: StepAnswer, obstacle?: string | false): ButtonsDialog {
  return { form: 'buttons', buttons: [{ label, answer, disabled: !!obstacle }], note: obstacle || undefined }
}

/**
 * Returns the dialog of a step that has no valid choices. Without `goOn`, the player can only skip the step.
 */
export function nothingToChoose(empty: string, goOn?: StepAnswer, label = 'Continue'): ButtonsDialog {
  return { form: 'buttons', empty, buttons: goOn ? [{ label, answer: goOn, isSecondary: true }] : [] }
}
