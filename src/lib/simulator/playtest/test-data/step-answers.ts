import { effectHost } from '../effects/host'
import { currentStep } from '../effects/resolution'
import { SKIP, type StepAnswer, type StepButton, type StepDialog } from '../effects/steps/step-dialog'
import { dialogFor } from '../effects/steps/step-table'
import type { PlaytestState } from '../state'

export function dialogAtHand(state: PlaytestState): StepDialog | undefined {
  const { resolution } = state
  const step = resolution && currentStep(resolution)
  return step ? dialogFor(step, effectHost(state, resolution.side), resolution.progress) : undefined
}

/** Returns the answers that the player can give to the open resolution, by label. */
export function answersOf(state: PlaytestState): Map<string, StepAnswer> {
  const dialog = dialogAtHand(state)
  const enabled = (dialog ? buttonsOf(dialog) : []).filter(({ disabled }) => !disabled)
  return new Map(enabled.map(({ label, answer }) => [label, answer])).set('Skip', SKIP)
}

/**
 * Returns the dialog's choices as buttons. If several cards can be chosen, there are only buttons for
 * choosing the first ones or for sending all to the same destination.
 */
function buttonsOf(dialog: StepDialog): StepButton[] {
  switch (dialog.form) {
    case 'buttons':
      return dialog.buttons
    case 'pick':
      return [
        ...dialog.targets.map((target) => ({
          label: target.name,
          answer: dialog.answerFor(target),
          disabled: Boolean(target.invalidReason),
        })),
        ...(dialog.buttons ?? []),
      ]
    case 'pickThenPlace':
      return dialog.targets
        .filter(({ invalidReason }) => !invalidReason)
        .flatMap((target) =>
          dialog
            .placesFor(target)
            .buttons.map((button) => ({ ...button, label: `${target.name}: ${button.label}` })),
        )
    case 'toggle':
      return [dialog.confirm(dialog.cards.slice(0, dialog.limit))]
    case 'placeEach':
      return (['hand', 'deckTop', 'deckBottom'] as const).map((to) => ({
        ...dialog.confirm(new Map(dialog.cards.map(({ uid }) => [uid, to]))),
        label: `All to ${to}`,
      }))
  }
}
