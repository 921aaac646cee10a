/*
 * Plays out one side's attacks for a turn and writes each result to the trace. A phase object
 * built from the turn carries the remaining attackers and the defender's unspent counters from one
 * attack to the next. Each pass of the loop drops the attackers that the rules refuse, searches
 * for the best attack and resolves it against the board. The closing step then totals the DON!!
 * and power from the records that the passes left behind.
 */
import {
  accumulateCounterTelemetry,
  emptyHardCounterTurnTelemetry,
} from '@/lib/dozad-ai/hard/counter-telemetry'
import { detectLethal } from '@/lib/dozad-ai/lethal'
import { sum } from '@/lib/dozad-ai/score-sheet'
import { estimateCounterPool, fightersOf, type SimCard } from '@/lib/dozad-ai/sim-side'
import { neverAttacks } from '@/lib/dozad-keywords'
import { validateAttack } from '@/lib/dozad-rules'
import {
  engineEvaluateBlockerWindow,
  engineEvaluateCombat,
  engineEvaluateTriggerWindow,
  engineSimulateCounter,
} from '@/lib/simulator/engine/combat-windows'
import { recordIllegalAction, type Turn } from '../game'
import { recordCombatCheck } from './combat-integrity'
import { describeAttack, describeRefusal } from './evaluations'
import { isDefenseObserved, observeAttack, observeDefense } from './hard-observers'
import { type AttackPhase, type AttackPick, searchAttack } from './search'
import { type Attack, applyVariant } from './variants'

/**
 * Attacks once with every card that can attack, choosing the best attack each time. Double Attack, Banish and
 * [Trigger] are not simulated.
 */
export function playAttackPhase(turn: Turn): void {
  const { game, me, op } = turn
  const attackers = fightersOf(me).filter(
    (card) => !card.rested && (!card.playedThisTurn || card.hasRush) && !neverAttacks(card),
  )
  // The spread is shallow: `game`, `me`, `op` and `trace` stay shared with the turn, while a new
  // `attackers` list exists on the phase alone. `lethal` and `donAtStart` are taken once, before
  // `makeAttack` lowers `me.activeDon`.
  const phase: AttackPhase = {
    ...turn,
    attackers,
    lethal: detectLethal(attackers, op, me.activeDon),
    counterPool: estimateCounterPool(op),
    donAtStart: me.activeDon,
  }
  // Each pass that gets as far as `makeAttack` removes one attacker, so the loop must end. A
  // decided game stops it even if attackers remain.
  while (!game.ending) {
    dropRefusedAttackers(phase)
    const pick = searchAttack(phase)
    if (!pick) break
    makeAttack(phase, pick)
  }
  closeTrace(phase)
}

function dropRefusedAttackers(phase: AttackPhase): void {
  const { game, side, me, trace } = phase
  // Walks a reversed copy, so refusals are traced from the last attacker to the first.
  for (const attacker of phase.attackers.toReversed()) {
    const { allowed, code, reason } = validateAttack({
      actor: side,
      turnOwner: side,
      phase: 'main',
      attackerRested: attacker.rested,
      attackerIsLeader: attacker === me.leader,
      turn: game.round,
      attackerPlayedThisTurn: attacker.playedThisTurn,
      attackerHasRush: attacker.hasRush,
    })
    if (allowed) continue
    phase.attackers = phase.attackers.filter((card) => card !== attacker)
    trace.attackEvals.push(describeRefusal(phase, attacker, reason))
    // A refusal under the first-turn rule is expected, because `playAttackPhase` doesn't check the
    // round when it gathers attackers. Other refusals concern conditions it has filtered for, so
    // they are recorded as illegal actions.
    if (code !== 'NO_ATTACK_TURN_1') {
      recordIllegalAction(phase, attacker, reason, 'Attacker should pass validateAttack before resolving.')
    }
  }
}

function makeAttack(phase: AttackPhase, pick: AttackPick): void {
  const { game, me, op, counterPool } = phase
  // Comes before the DON!! is deducted as well, since the observer's view includes `me.activeDon`.
  const observed = observeAttack(phase)
  const attack = applyVariant(phase, pick)
  const { attacker, power, target, targetKind } = attack
  attacker.rested = true
  phase.attackers = phase.attackers.filter((card) => card !== attacker)
  // Can't go below 0: neither the search nor a variant attaches more than the active DON!!. With 5
  // active, an attack with 2 leaves 3 for the next search.
  me.activeDon -= attack.don

  // Must be summed before the simulation, which takes spent values out of this same array.
  // `describeAttack` gets the amount spent from the difference: 3000 before and 2000 after means
  // 1000 spent.
  const counterBefore = sum(counterPool)
  const counters = engineSimulateCounter(counterPool, power, target.power, game.engineParity)
  // This only counts the blocker window: nobody blocks in a headless game
  engineEvaluateBlockerWindow(
    op.characters,
    false,
    targetKind === 'character' ? target.name : undefined,
    game.engineParity,
  )
  const evaluation = describeAttack(phase, pick, attack, { ...counters, counterBefore })
  Object.assign(evaluation, observed, observeDefense(phase, attack))

  countCombat(phase, attack)
  // `hitLeader` runs only if the attack connects. `lifeLost` is therefore false both for a stopped
  // attack and for the hit that wins the game.
  if (targetKind === 'leader') evaluation.lifeLost = counters.attackWouldConnect && hitLeader(phase)
  else if (counters.attackWouldConnect) knockOut(phase, target)
  else target.rested = true
  phase.trace.attackEvals.push(evaluation)
}

function countCombat(
  { game, side }: AttackPhase,
  { attacker, don, power, target, targetKind }: Attack,
): void {
  recordCombatCheck(game.combatIntegrity, {
    side,
    turn: game.round,
    attacker,
    attackerEffectivePower: power,
    donAttached: don,
    defender: target,
    defenderKind: targetKind,
    defenderPower: target.power,
  })
  // The outcome that `makeAttack` applies comes from the counter simulation, not from this call.
  engineEvaluateCombat(power, target.power, game.engineParity, targetKind)
}

/**
 * Moves the top Life card to the hand and returns true. With no Life left, ends the game and returns false.
 */
function hitLeader({ game, side, op }: AttackPhase): boolean {
  // Losing the last Life card doesn't end the game; the next hit that connects does. A Leader with
  // 4 Life falls to the fifth.
  const lifeCard = op.life.shift()
  if (!lifeCard) {
    game.ending = { outcome: `${side}_won`, winner: side }
    return false
  }
  engineEvaluateTriggerWindow(lifeCard, {}, game.engineParity)
  op.hand.push(lifeCard)
  return true
}

function knockOut({ game, op }: AttackPhase, character: SimCard): void {
  // Compares by identity, so another copy of the same card stays in play. The next search reads
  // `op` again and no longer finds this Character.
  op.characters = op.characters.filter((card) => card !== character)
  game.departed.push(character)
}

function closeTrace(phase: AttackPhase): void {
  const { me, op, trace, donAtStart } = phase
  // Refused attackers are in the same list and would otherwise add their power to the sums.
  const attacks = trace.attackEvals.filter(({ resolved }) => resolved)
  trace.donPhase = {
    donAvailable: donAtStart,
    donSpent: donAtStart - me.activeDon,
    donWasted: me.activeDon,
    attackPowerBaseSum: sum(attacks.map((attack) => attack.attackPowerBase)),
    attackPowerWithDonSum: sum(attacks.map((attack) => attack.attackPowerWithDon)),
  }
  trace.endOfTurn = {
    handSize: me.hand.length,
    activeDon: me.activeDon,
    charactersCount: me.characters.length,
    myLife: me.life.length,
    opLife: op.life.length,
  }
  if (!isDefenseObserved(phase)) return
  trace.hardCounterDefense = emptyHardCounterTurnTelemetry()
  // An attack has no `hardCounter` if its observer threw, so it is left out of the totals.
  for (const { hardCounter } of attacks) {
    if (hardCounter) accumulateCounterTelemetry(trace.hardCounterDefense, hardCounter)
  }
}
