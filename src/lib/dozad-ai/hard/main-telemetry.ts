/*
 * Keeps a record of one main phase of a Hard side. The record starts out blank, is updated in
 * place for a played card, and is completed at the end, when the remaining hand is tested for
 * useful plays. The order matters: the last step reads the card recorded before it to tell whether
 * anything was played.
 */
import { isBlocker, isRush } from '../card-readers'
import {
  type HardMainCategory,
  type HardMainContext,
  type HardPlayCard,
  hasRemovalTarget,
  hasUsefulPlay,
} from './main-bias'
import { isRemovalEvent } from './text-tests'

export type HardMainTurnTelemetry = ReturnType<typeof emptyHardMainTurnTelemetry>

/**
 * The telemetry type is derived from this object, so a new field needs its default here. The casts
 * widen the blank values to what is stored later.
 */
export function emptyHardMainTurnTelemetry() {
  return {
    mainPhaseEvaluationPerformed: false,
    mainPhaseCardsConsidered: 0,
    /** The last card played; the next field has its category. */
    mainPhaseCardChosen: null as string | null,
    mainPhaseChoiceReason: '' as HardMainCategory | '',
    usefulPlayAvailable: false,
    passedWithUsefulPlay: false,
    passGuardTriggered: false,
    passGuardPrevented: false,
    unusedDONAfterMain: 0,
    charactersPlayed: 0,
    eventsPlayed: 0,
    stagesPlayed: 0,
    removalUsedOnThreat: 0,
    removalAvoidedNoTarget: 0,
    blockersPlayed: 0,
    rushPlayed: 0,
  }
}

export function recordHardPlay(
  telemetry: HardMainTurnTelemetry,
  { meta, kind, name, category }: HardPlayCard & { name: string; category: HardMainCategory },
  context: HardMainContext,
): void {
  telemetry.mainPhaseCardChosen = name
  telemetry.mainPhaseChoiceReason = category
  // Builds the counter's name from the kind, as in `charactersPlayed`, so a new `PlayKind` needs a
  // field of matching name.
  telemetry[`${kind}sPlayed`]++
  if (kind === 'character' && isBlocker(meta)) telemetry.blockersPlayed++
  if (kind === 'character' && isRush(meta)) telemetry.rushPlayed++
  if (kind === 'event' && isRemovalEvent(meta)) {
    telemetry[hasRemovalTarget(context) ? 'removalUsedOnThreat' : 'removalAvoidedNoTarget']++
  }
}

/**
 * Completes the record of a main phase. Pass the `hand` and the `context` as they are after the last play.
 */
export function recordHardMainEnd(
  telemetry: HardMainTurnTelemetry,
  hand: readonly HardPlayCard[],
  context: HardMainContext,
): void {
  const hasPlayed = telemetry.mainPhaseCardChosen !== null
  const isUsefulPlayLeft = hasUsefulPlay(hand, context)
  telemetry.unusedDONAfterMain = context.myActiveDon
  telemetry.usefulPlayAvailable = isUsefulPlayLeft || hasPlayed
  // With 0 DON left, a useful free card still sets `usefulPlayAvailable` but doesn't count here.
  telemetry.passedWithUsefulPlay = isUsefulPlayLeft && context.myActiveDon > 0
  telemetry.passGuardTriggered = telemetry.passedWithUsefulPlay
  telemetry.passGuardPrevented = hasPlayed
}
