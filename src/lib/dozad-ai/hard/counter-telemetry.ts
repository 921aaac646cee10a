/*
 * Records what the counter planner would do and sums it up over a turn. One observation classifies
 * the hand, asks for a plan and flattens both into a decision record. The accumulator then adds
 * that record to running totals through a table with one function per total. The same table gives
 * the totals their type, their names and their zero values, so a new total needs only one new
 * entry there.
 */
import { damageOf } from '../defense'
import { type ClassifiedCard, type CounterCardClass, classifyHand, type HandCard } from './counter-class'
import {
  type Defender,
  decideDefenseHardM5,
  evalPreservation,
  type HardCounterPlan,
  type IncomingAttack,
} from './counter-plan'

type Observation = { defenderHand: readonly HandCard[]; attack: IncomingAttack; self: Defender }

/** What the planner would do against one attack. */
export type HardCounterDecisionTelemetry = ReturnType<typeof describeDecision>

export function observeDefenseHardM5({ defenderHand, attack, self }: Observation): {
  plan: HardCounterPlan
  classified: ClassifiedCard[]
  telemetry: HardCounterDecisionTelemetry
} {
  // The plan and the telemetry must use the same classified hand, or the burned and held counts
  // could disagree about a card's class.
  const classified = classifyHand(defenderHand)
  const plan = decideDefenseHardM5(classified, attack, self)
  return { plan, classified, telemetry: describeDecision(classified, attack, self, plan) }
}

function describeDecision(
  hand: ClassifiedCard[],
  attack: IncomingAttack,
  self: Defender,
  plan: HardCounterPlan,
) {
  const { action, lethalDefense } = plan
  const burned = (klass: CounterCardClass) => plan.burnedClasses.filter((spent) => spent === klass).length
  // Counts the hand before anything is spent, so burned cards are included. Cards without a
  // counter value are left out, since they could never be spent.
  const held = (klass: CounterCardClass) =>
    hand.filter((card) => card.counter > 0 && card.klass === klass).length
  const takesLeaderHit = action === 'accept' && attack.targetIsLeader
  // Lost Life is capped at what the defender has: 2 damage at 1 Life is recorded as 1. A hit is
  // called safe only if at least 2 Life remain and the future risk is below 0.5.
  const damage = damageOf(attack)
  const verdict = evalPreservation(hand, attack, self, plan)
  // The two lethal defence outcomes are null, not false, if the attack wasn't a lethal one, which
  // keeps "not applicable" apart from "failed".
  return {
    decisionMade: true,
    action,
    spentPower: plan.spentPower,
    neededPower: plan.neededPower,
    wastedPower: plan.wastedPower,
    lethalDefenseActive: lethalDefense,
    lethalDefenseSucceeded: lethalDefense ? action === 'counter' : null,
    lethalDefenseFailed: lethalDefense ? action === 'accept' : null,
    safeHitAccepted: takesLeaderHit && self.lifeCount - damage >= 2 && attack.futureLethalRisk < 0.5,
    lifeAccepted: takesLeaderHit ? Math.min(damage, self.lifeCount) : 0,
    cardsBurned: plan.counterUids.length,
    criticalBurned: burned('critical'),
    highValueBurned: burned('high_value'),
    standardBurned: burned('standard'),
    disposableBurned: burned('disposable'),
    handCriticalCount: held('critical'),
    handHighValueCount: held('high_value'),
    handStandardCount: held('standard'),
    handDisposableCount: held('disposable'),
    criticalDiscardPrevented: verdict.criticalDiscardPrevented,
    highValueDiscardPrevented: verdict.highValueDiscardPrevented,
    forcedCriticalDiscardForLethal: lethalDefense ? burned('critical') : 0,
    forcedHighValueDiscardForLethal: lethalDefense ? burned('high_value') : 0,
    overDefensePrevented: verdict.overDefensePrevented,
    acceptedHitToPreserveHand: verdict.acceptedHitToPreserveHand,
  }
}

/** Functions that return what one decision adds to each of the turn's totals; `true` adds 1. */
const TURN_TOTALS = {
  decisions: () => 1,
  counterCardsUsed: (decision) => decision.cardsBurned,
  counterPowerSpent: (decision) => decision.spentPower,
  // Includes attacks that were accepted, unlike `defendedPowerNeeded`. Countering a need of 2000
  // and then accepting one of 3000 gives 5000 here and 2000 there.
  counterPowerNeeded: (decision) => decision.neededPower,
  counterPowerWasted: (decision) => decision.wastedPower,
  defendedAttacks: (decision) => decision.action === 'counter',
  defendedPowerNeeded: (decision) => (decision.action === 'counter' ? decision.neededPower : 0),
  defendedPowerSpent: (decision) => (decision.action === 'counter' ? decision.spentPower : 0),
  lifeAccepted: (decision) => decision.lifeAccepted,
  safeHitsTaken: (decision) => decision.safeHitAccepted,
  criticalCardsDiscarded: (decision) => decision.criticalBurned,
  highValueCardsDiscarded: (decision) => decision.highValueBurned,
  standardCardsDiscarded: (decision) => decision.standardBurned,
  disposableCardsDiscarded: (decision) => decision.disposableBurned,
  lethalDefenseActivations: (decision) => decision.lethalDefenseActive,
  // Null outside a lethal defence, which `Number` turns into 0.
  lethalDefenseSuccesses: (decision) => decision.lethalDefenseSucceeded,
  lethalDefenseFailures: (decision) => decision.lethalDefenseFailed,
  // Counts decisions, not cards: one plan adds at most 1, however many cards it spared.
  criticalDiscardPrevented: (decision) => decision.criticalDiscardPrevented,
  highValueDiscardPrevented: (decision) => decision.highValueDiscardPrevented,
  // Matches `criticalCardsDiscarded` for the planner's own decisions, since it opens critical
  // cards only against a fatal hit. The high-value pair can differ, because those cards are also
  // allowed against merely dangerous hits.
  forcedCriticalDiscardForLethal: (decision) => decision.forcedCriticalDiscardForLethal,
  forcedHighValueDiscardForLethal: (decision) => decision.forcedHighValueDiscardForLethal,
  overDefensePrevented: (decision) => decision.overDefensePrevented,
  acceptedHitToPreserveHand: (decision) => decision.acceptedHitToPreserveHand,
} satisfies Record<string, (decision: HardCounterDecisionTelemetry) => number | boolean | null>

/** Totals of the defender's decisions during one turn of the attacker. */
export type HardCounterTurnTelemetry = Record<keyof typeof TURN_TOTALS, number>

const TOTAL_NAMES = Object.keys(TURN_TOTALS) as (keyof HardCounterTurnTelemetry)[]

/**
 * Returns a new object each time, which matters because the accumulator changes its argument in
 * place.
 */
export function emptyHardCounterTurnTelemetry(): HardCounterTurnTelemetry {
  return Object.fromEntries(TOTAL_NAMES.map((name) => [name, 0])) as HardCounterTurnTelemetry
}

export function accumulateCounterTelemetry(
  turn: HardCounterTurnTelemetry,
  decision: HardCounterDecisionTelemetry,
): void {
  if (!decision.decisionMade) return
  // `Number` maps true to 1 and both false and null to 0, so flags and amounts can share one loop.
  for (const name of TOTAL_NAMES) turn[name] += Number(TURN_TOTALS[name](decision))
}
