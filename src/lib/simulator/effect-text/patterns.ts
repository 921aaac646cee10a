import type { Clause, StepMatcher } from '@/lib/simulator/effect-text/matcher'
import * as characters from '@/lib/simulator/effect-text/matchers/characters'
import { chooseOne } from '@/lib/simulator/effect-text/matchers/choose-one'
import * as deck from '@/lib/simulator/effect-text/matchers/deck'
import * as don from '@/lib/simulator/effect-text/matchers/don'
import * as hand from '@/lib/simulator/effect-text/matchers/hand'
import * as life from '@/lib/simulator/effect-text/matchers/life'
import * as power from '@/lib/simulator/effect-text/matchers/power-and-cost'
import * as ready from '@/lib/simulator/effect-text/matchers/rest-and-active'
import * as returns from '@/lib/simulator/effect-text/matchers/returns'
import * as rules from '@/lib/simulator/effect-text/matchers/rules'
import * as trash from '@/lib/simulator/effect-text/matchers/trash'
import type { GuidedStep, GuidedStepKind } from '@/lib/simulator/effect-text/steps'

const OTHERS: StepMatcher[] = [
  life.deckTopToLife,
  life.lifeTopToTrash,
  life.lifeToHand,
  life.handToLife,
  deck.deckLook,
  life.revealTopLife,
  // The next one would take the same words without the power limit
  characters.koByPower,
  characters.koCharacter,
  deck.drawCards,
  characters.cannotAttack,
  life.peekLife,
  rules.replayTiming,
  ready.restCounted,
  ready.restLeader,
  don.giveRestedDon,
  trash.multiRecruit,
  trash.playKeywordFromTrash,
  trash.playFromTrash,
  trash.playNamedFromTrash,
  trash.addFilteredFromTrash,
  trash.playFilteredFromTrash,
  trash.addFromTrash,
  don.attachDon,
  don.restDon,
  don.returnDon,
  don.donCost,
  ready.restThisCard,
  returns.returnThisCardToHand,
  returns.returnThisCardToDeck,
  life.moveCharacterToLife,
  returns.bounceToHand,
  // Takes every "place … at the bottom", the next one the other ends and verbs
  returns.bottomDeck,
  returns.returnToDeck,
  deck.searchDeckToHand,
  hand.trashFromHand,
  power.gainCost,
  power.giveCost,
  power.givePower,
  power.setPowerTo,
  power.gainPower,
  power.grantKeyword,
  power.setPower,
  trash.selectFromTrashPlayOrLife,
  characters.disableAttacker,
  hand.playThisCard,
  life.opponentLifeToHand,
  life.dealDamage,
  life.lifeToFaceUp,
  hand.playFromHand,
  hand.activateEventFromHand,
  deck.deckTopToTrash,
  ready.setCharactersActive,
  power.copyPower,
  rules.selectionPrelude,
  don.setActiveDon,
  deck.revealAndPlay,
  don.delayedRestOpponentDon,
  ready.setRestedActive,
  // After the actions: "Once per turn, set … as active" is an action
  rules.standingRule,
  characters.negateEffect,
  ready.setThisCardActive,
  ready.preventRefresh,
  don.giveOpponentDon,
]

/**
 * Every matcher, in the order in which a clause is offered to them. The first that answers wins, so a narrow wording
 * stands before the broad one that would take it too. Traces name the matchers by their place here.
 */
export const PATTERNS: readonly StepMatcher[] = [chooseOne((clause) => readStep(clause, OTHERS)), ...OTHERS]

/** A step counts only when its matcher is at least this sure. */
export const CONFIDENCE_THRESHOLD = 0.6

/** One matcher's try at a clause; the kind and the confidence are there when it answered. */
export interface PatternAttempt {
  /** The matcher's place in `PATTERNS`. */
  index: number
  matchedKind?: GuidedStepKind
  confidence?: number
  accepted: boolean
}

/** Reads a clause by the first matcher that is sure enough of it, and notes the tries when given a list for them. */
export function readStep(
  clause: Clause,
  matchers: readonly StepMatcher[] = PATTERNS,
  attempts?: PatternAttempt[],
): GuidedStep | undefined {
  for (let index = 0; index < matchers.length; index++) {
    const step = matchers[index]!(clause)
    const accepted = step !== undefined && step.kind !== 'raw' && step.confidence >= CONFIDENCE_THRESHOLD
    attempts?.push(
      step ? { index, matchedKind: step.kind, confidence: step.confidence, accepted } : { index, accepted },
    )
    if (accepted) return step
  }
  return undefined
}
