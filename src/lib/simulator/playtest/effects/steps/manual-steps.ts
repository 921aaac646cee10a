/*
 * Covers steps that may need the player's own judgement: a condition is evaluated where possible,
 * and otherwise the player reports the result, which is recorded without changing a board.
 */
import { truncateText } from '@/lib/base/truncate-text'
import { evaluateCondition } from '@/lib/simulator/effect-text/conditions'
import { conditionFacts } from '../host'
import { type DialogOf, noted, oneButton } from './step-dialog'

const LOGGED_LENGTH = 80

export const ConditionCheckStep: DialogOf<'conditionCheck'> = ({ condition, text }, host) => {
  const holds = evaluateCondition(condition, conditionFacts(host))
  // A result of `null` leaves the verdict to the player. A known result is only displayed, without
  // buttons.
  if (holds !== null)
    return { form: 'buttons', intro: `${text} — ${holds ? 'passed' : 'failed'}`, buttons: [] }
  return {
    form: 'buttons',
    intro: `${text} — verify manually`,
    buttons: [
      { label: 'Mark Passed', answer: noted('executed') },
      { label: 'Mark Failed', answer: noted('condition_failed'), isSecondary: true },
    ],
  }
}

export const RawStep: DialogOf<'raw'> = ({ text }) => ({
  ...oneButton(
    'Mark Resolved',
    noted('manual_required', `Manually resolved: ${truncateText(text, LOGGED_LENGTH)}`),
  ),
  intro: 'Effect not automated yet. Resolve manually.',
  quote: text,
})
