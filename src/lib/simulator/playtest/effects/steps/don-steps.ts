/*
 * Builds the dialogs that give, add, rest or return DON!!. Resting and returning cap the count at
 * what the host reports, so the operation and the log line carry the real number while the button
 * still names the number asked for.
 */
import { stateOfNewDon } from '../don-effects'
import { type DialogOf, executed, nothingToChoose, oneButton } from './step-dialog'
import { characterPool } from './targets'

export const GiveDonStep: DialogOf<'giveRestedDon'> = ({ upTo: n }, host) => {
  // The pool isn't passed through `annotateCharacters`, so the Leader stays pickable beside the
  // Characters.
  const targets = characterPool(host, 'owner')
  if (targets.length === 0) return nothingToChoose('No valid Characters / Leader to receive DON!!.')
  return {
    form: 'pick',
    targets,
    answerFor: ({ uid, name }) =>
      executed({ name: 'giveRestedDon', uid, n }, `Gave rested DON!! to ${name}.`),
  }
}

export const AttachDonStep: DialogOf<'attachDon'> = (step) => {
  const { n } = step
  const state = stateOfNewDon(step)
  return oneButton(
    `Add ${n} ${state} DON!!`,
    executed({ name: 'attachDonFromPool', n, state }, `Added ${n} ${state} DON!! from DON!! deck.`),
  )
}

export const RestDonStep: DialogOf<'restDon'> = ({ n }, host) => {
  // With n = 3 and 2 active, the label reads "Rest 3 DON!! (only 2 active)" and 2 are rested. With
  // 0 active, the button is disabled.
  const count = Math.min(n, host.activeDonAvailable)
  return oneButton(
    `Rest ${n} DON!!${n > count ? ` (only ${count} active)` : ''}`,
    executed({ name: 'restDon', n: count }, `Rested ${count} DON!!.`),
    count === 0 && 'No active DON!! available.',
  )
}

export const ReturnDonStep: DialogOf<'returnDon'> = ({ n }, host) => {
  const count = Math.min(n, host.totalDonCount)
  return oneButton(
    `Return ${n} DON!!${n > count ? ` (only ${count} available)` : ''}`,
    executed({ name: 'returnDon', n: count }, `Returned ${count} DON!! to DON!! deck.`),
    count === 0 && 'No DON!! to return.',
  )
}
