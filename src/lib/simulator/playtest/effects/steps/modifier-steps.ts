// The practice board doesn't track modifiers: these dialogs only write to the battle log, and the player
// keeps track of the change.
import type { AnySide } from '@/lib/simulator/effect-text/steps'
import type { EffectHost } from '../host'
import { NO_CHARACTERS } from './character-steps'
import { type DialogOf, noted, nothingToChoose, oneButton, type StepDialog } from './step-dialog'
import { allowsLeader, annotateCharacters, characterPool } from './targets'

const POWER_NOTE =
  'Power tracking is manual — Holvane logs the modifier but does not apply it to power numbers automatically.'
const COST_NOTE =
  "Cost tracking is manual — Holvane logs the modifier; apply it to the target's printed cost yourself."

/**
 * Negative numbers bring their own minus sign, so just the plus has to be added: 2 gives "+2", -2
 * stays "-2" and 0 stays "0".
 */
const signed = (delta: number) => (delta > 0 ? `+${delta}` : `${delta}`)

/**
 * The parts in which the modifier steps differ; `modifierDialog` supplies the rest.
 */
type Modifier = {
  targetSide: AnySide | 'self'
  /**
   * Lets the opponent's Leader into the list and, for either side, drops the check that marks
   * cards other than Characters as not pickable.
   */
  allowLeader: boolean
  /** Label of the button for a card that modifies itself. */
  label: string
  intro?: string
  /**
   * Receives the picked card's name, or "This Character" if the card modifies itself.
   */
  lineFor: (name: string) => string
}

/**
 * A card that modifies itself needs no pick and gets a single button. Otherwise the player picks
 * from the side's pool, and `lineFor` turns the picked name into the log line.
 */
function modifierDialog(
  host: EffectHost,
  { targetSide, allowLeader, label, intro, lineFor }: Modifier,
): StepDialog {
  if (targetSide === 'self') return oneButton(label, noted('executed', lineFor('This Character')))
  const pool = characterPool(host, targetSide, { withOpponentLeader: allowLeader })
  if (pool.length === 0) return nothingToChoose(NO_CHARACTERS)
  return {
    form: 'pick',
    intro,
    targets: allowLeader ? pool : annotateCharacters(pool),
    answerFor: ({ name }) => noted('executed', lineFor(name)),
  }
}

/**
 * Keeps the button and the log line in step: the change "+1 cost" gives "Apply +1 cost" and
 * "<name>: +1 cost."
 */
const describeChange = (change: string) => ({
  label: `Apply ${change}`,
  lineFor: (name: string) => `${name}: ${change}.`,
})

export const SetPowerStep: DialogOf<'setPower'> = (step, host) =>
  modifierDialog(host, {
    ...describeChange(`${signed(step.delta)} power (${step.duration})`),
    targetSide: step.targetSide,
    allowLeader: allowsLeader(step),
    intro: POWER_NOTE,
  })

export const ModifyCostStep: DialogOf<'modifyCost'> = (step, host) =>
  modifierDialog(host, {
    ...describeChange(`${signed(step.delta)} cost (${step.durationLabel})`),
    targetSide: step.targetSide,
    allowLeader: step.allowLeader,
    intro: COST_NOTE,
  })

export const ModifyPowerStep: DialogOf<'modifyPower'> = (step, host) => {
  // Compared with `undefined` because 0 is a valid value: `setTo` 0 gives "set power to 0" instead
  // of falling through to the delta.
  const change = step.setTo === undefined ? `${signed(step.delta ?? 0)} power` : `set power to ${step.setTo}`
  return modifierDialog(host, {
    ...describeChange(`${change} (${step.durationLabel})`),
    targetSide: step.targetSide,
    allowLeader: step.allowLeader || step.leaderOnly,
    intro: POWER_NOTE,
  })
}

/**
 * Supplies its own label and line instead of using `describeChange`, since a keyword is granted
 * and gained, not applied as a number.
 */
export const GrantKeywordStep: DialogOf<'grantKeyword'> = (step, host) => {
  const grant = `[${step.keyword}] (${step.durationLabel})`
  return modifierDialog(host, {
    targetSide: step.targetSide,
    allowLeader: allowsLeader(step),
    label: `Grant ${grant}`,
    lineFor: (name) => `${name} gains ${grant}.`,
  })
}
