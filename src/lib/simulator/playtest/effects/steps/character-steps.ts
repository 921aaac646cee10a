// Each of these steps ends after one pick, however many targets the card allows.
import { capitalize } from '@/lib/base/capitalize'
import type { End } from '@/lib/simulator/effect-text/steps'
import { type DialogOf, executed, noted, nothingToChoose } from './step-dialog'
import {
  allowsLeader,
  characterPool,
  characterTargets,
  costLabel,
  hasEligible,
  rowsOf,
  type TargetRow,
} from './targets'

export const NO_CHARACTERS = 'No Characters in play.'
const PICK_ANOTHER = '← Pick a different Character'

/**
 * A fixed end still gives a list of one, so the second stage looks the same with one button as
 * with two. "either" gives top, then bottom.
 */
const endsOf = (choice: End | 'either'): End[] => (choice === 'either' ? ['top', 'bottom'] : [choice])
/**
 * "owner" is the side resolving the effect, not the owner of the card in general.
 */
const ownerLabel = ({ side }: TargetRow) => `Owner: ${side === 'owner' ? 'you' : 'opponent'}`
const yourOrOpponent = ({ side }: TargetRow) => (side === 'owner' ? 'your' : 'opponent')

/**
 * Without a target the outcome is `no_valid_targets`, which isn't `executed`, so a following step
 * that requires this one is skipped.
 */
export const KoCharacterStep: DialogOf<'koCharacter'> = (step, host) => {
  const targets = characterTargets(host, step)
  if (!hasEligible(targets)) {
    return nothingToChoose(
      'No eligible K.O. targets.',
      noted('no_valid_targets', 'K.O. effect: no eligible targets.'),
    )
  }
  return {
    form: 'pick',
    targets,
    answerFor(target) {
      // Only `null` hides the cost. A cost of 0 is still shown, as " (cost 0)".
      const cost = target.cost === null ? '' : ` (cost ${target.cost})`
      const line = `K.O.'d ${yourOrOpponent(target)} Character ${target.name}${cost} → Trash.`
      return executed({ name: 'koCharacter', uid: target.uid }, line)
    },
  }
}

/**
 * Works on one side only: any `targetSide` other than "opponent" means the resolving side. With
 * `leaderOnly` the list is that side's Leader alone; otherwise the opponent's Leader is included
 * only if the step allows it.
 */
export const RestStep: DialogOf<'rest'> = (step, host) => {
  const { targetSide, leaderOnly } = step
  const whose = targetSide === 'opponent' ? 'opponent' : 'owner'
  const leader = whose === 'opponent' ? host.opponentLeader : host.yourLeader
  const targets = leaderOnly
    ? rowsOf([leader], whose)
    : characterPool(host, whose, { withOpponentLeader: allowsLeader(step) })
  if (targets.length === 0) return nothingToChoose('No valid Characters to rest.')
  return {
    form: 'pick',
    targets,
    answerFor: ({ uid, name }) =>
      executed({ name: 'restCharacter', uid, whose }, `Rested ${targetSide} ${name}.`),
  }
}

/**
 * Takes two stages, first the Character and then the end of the pile. The side comes from the
 * picked row and not from the step, so with "any" the card still goes to its own owner's Life.
 */
export const MoveCharacterToLifeStep: DialogOf<'moveCharacterToLife'> = (step, host) => {
  const targets = characterTargets(host, step)
  if (targets.length === 0) return nothingToChoose('No Characters available to move.')
  // The hint is needed only when both sides' Characters are listed together, since the pile then
  // depends on the pick.
  const whosePile =
    step.targetSide === 'any' ? ' Owner of the Life pile = owner of the picked Character.' : ''
  return {
    form: 'pickThenPlace',
    intro: `Pick a Character to move to its owner's Life face-up.${whosePile}`,
    targets,
    backLabel: PICK_ANOTHER,
    placesFor: (target) => ({
      facts: [costLabel(target), ownerLabel(target)],
      intro: "Place on owner's Life:",
      buttons: endsOf(step.destinationChoice).map((end) => ({
        label: `${capitalize(end)} of Life`,
        answer: executed(
          { name: 'moveCharacterToLife', uid: target.uid, whose: target.side, end },
          `Moved ${target.name} to the ${end} of ${target.side}'s Life face-up.`,
        ),
      })),
    }),
  }
}

export const BounceToHandStep: DialogOf<'bounceToHand'> = (step, host) => {
  const targets = characterTargets(host, step)
  if (targets.length === 0) return nothingToChoose(NO_CHARACTERS)
  return {
    form: 'pick',
    targets,
    // `whose` is the picked Character's side, so an opponent's card returns to the opponent's hand
    // even though the player resolves the effect.
    answerFor: ({ uid, name, side }) =>
      executed({ name: 'bounceToHand', uid, whose: side }, `Returned ${name} to ${side}'s hand.`),
  }
}

/**
 * The operation gets only the card and the end of the deck. The side is used for the label and the
 * log line.
 */
export const ReturnToDeckStep: DialogOf<'returnToDeck'> = (step, host) => {
  const targets = characterTargets(host, step)
  if (targets.length === 0) return nothingToChoose(NO_CHARACTERS)
  return {
    form: 'pickThenPlace',
    targets,
    backLabel: PICK_ANOTHER,
    placesFor: (target) => ({
      facts: [ownerLabel(target)],
      buttons: endsOf(step.destination).map((end) => ({
        label: `Place on ${end} of owner's deck`,
        answer: executed(
          { name: 'returnCharacterToDeck', uid: target.uid, end },
          `Placed ${target.name} on ${end} of ${target.side}'s deck.`,
        ),
      })),
    }),
  }
}

/**
 * `duration` is the wording shown in the log, such as "until end of turn", while `expiresAt` is
 * the matching fixed value, such as `endOfTurn`. Both go to the operation.
 */
export const DisableAttackerStep: DialogOf<'disableAttacker'> = (step, host) => {
  const { duration, expiresAt } = step
  const targets = characterTargets(host, step)
  // Having no target counts as `executed` here, unlike for a K.O., so a step that requires this
  // one still takes its turn.
  if (!hasEligible(targets)) {
    return nothingToChoose(
      'No eligible targets.',
      noted('executed', 'Attack-restriction effect: no eligible targets.'),
    )
  }
  return {
    form: 'pick',
    targets,
    answerFor: ({ uid, name }) =>
      executed({ name: 'disableAttacker', uid, duration, expiresAt }, `${name} cannot attack (${duration}).`),
  }
}
