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
  // Before `koCharacter`, which would match the same words and ignore the power limit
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
  // Before `returnToDeck`, which would match "place … at the bottom", too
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
  // After most actions: "Once per turn, set … as active" is an action
  rules.standingRule,
  characters.negateEffect,
  ready.setThisCardActive,
  ready.preventRefresh,
  don.giveOpponentDon,
]

/**
 * All matchers, in the order in which they are tried. The first match wins, so a specific wording comes
 * before a broad one that would match the same text. Traces refer to the matchers by their index here.
 */
export const PATTERNS: readonly StepMatcher[] = [chooseOne((clause) => readStep(clause, OTHERS)), ...OTHERS]

/** Minimum confidence of a matcher for its step to be accepted. */
export const CONFIDENCE_THRESHOLD = 0.6

/** The result of one matcher for a clause. The kind and the confidence are set if it matched. */
export interface PatternAttempt {
  /** The matcher's index in `PATTERNS`. */
  index: number
  matchedKind?: GuidedStepKind
  confidence?: number
  accepted: boolean
}

/**
 * Returns the step of the first matcher that is confident enough. Adds each attempt to `attempts`, if given.
 */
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
