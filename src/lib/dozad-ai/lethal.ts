/*
 * Plays through a turn's attacks against a pool of counters, to see whether they win the game or
 * whether one attack leaves a win within reach of the others. Both checks take the strongest
 * attackers first and ask `peekCounter` whether a swing connects. The full check sets attackers
 * aside for blockers and may add DON to swings. The setup check does neither, but removes the
 * counters spent on a stopped attack.
 */
import { pluralize } from '@/lib/base/pluralize'
import { DEFAULT_LEADER_POWER, POWER_PER_DON } from '@/lib/dozad-keywords'
import { peekCounter } from '@/lib/simulator/engine/combat-windows'
import { sum } from './score-sheet'
import { estimateCounterPool, type SimCard, type SimSide } from './sim-side'

export type LethalCheck = {
  lethalDetected: boolean
  lethalTarget: 'leader' | null
  /** The sum of each attacker's excess over the Leader's power, in thousands. */
  estimatedCounterRequirement: number
  lethalBonus: number
  lethalScore: number
  lethalReason: string
}

const strongestFirst = (cards: readonly SimCard[]) => cards.toSorted((a, b) => b.power - a.power)

export function notLethal(lethalReason: string, estimatedCounterRequirement = 0): LethalCheck {
  return {
    lethalDetected: false,
    lethalTarget: null,
    estimatedCounterRequirement,
    lethalBonus: 0,
    lethalScore: 0,
    lethalReason,
  }
}

/**
 * Checks whether the attackers can beat every active blocker, take every Life card and hit the Leader once
 * more.
 */
export function detectLethal(attackers: readonly SimCard[], op: SimSide, donAvailable = 0): LethalCheck {
  if (!op.leader || attackers.length === 0) return notLethal('no attackers / no leader')
  const leaderPower = op.leader.power || DEFAULT_LEADER_POWER
  const hitsNeeded = op.life.length + 1

  const blockers = strongestFirst(op.characters.filter((card) => card.hasBlocker && !card.rested))
  const swings = strongestFirst(attackers)
  // The swings are sorted downwards, so the last match is the weakest attacker that suffices,
  // which saves the strong ones for the Leader. Against blockers of 6000 and 4000, attackers of
  // 7000, 5000 and 5000 leave one 5000 free. `swings` is a copy, so `attackers` stays whole.
  for (const blocker of blockers) {
    const weakestMatch = swings.findLastIndex((attacker) => attacker.power >= blocker.power)
    if (weakestMatch < 0) return notLethal(`cannot KO blocker ${blocker.name}`)
    swings.splice(weakestMatch, 1)
  }
  if (swings.length < hitsNeeded)
    return notLethal(`only ${swings.length} free swing(s) vs life+1=${hitsNeeded}`)

  const pool = estimateCounterPool(op)
  let hits = 0
  let donUsed = 0
  for (const swing of swings) {
    const don = leastDonToConnect(pool, swing.power, leaderPower, donAvailable - donUsed)
    // A swing that can't connect with the DON left is skipped and uses none of it.
    if (don === undefined) continue
    donUsed += don
    if (++hits === hitsNeeded) break
  }

  // Covers the whole attack, including attackers set aside for blockers. Against a Leader of 5000,
  // attackers of 7000, 5500 and 4000 give 2 + 1 + 0 = 3.
  const requirement = sum(attackers.map(({ power }) => Math.max(0, Math.ceil((power - leaderPower) / 1000))))
  if (hits < hitsNeeded)
    return notLethal(`only ${hits} connects after counters vs life+1=${hitsNeeded}`, requirement)
  const knockOuts = pluralize(blockers.length, 'blocker KO')
  return {
    lethalDetected: true,
    lethalTarget: 'leader',
    estimatedCounterRequirement: requirement,
    lethalBonus: 5000,
    lethalScore: 100 - 5 * donUsed,
    lethalReason: `${hits} connects vs ${hitsNeeded} needed (${donUsed} DON, ${knockOuts})`,
  }
}

function leastDonToConnect(
  pool: number[],
  power: number,
  targetPower: number,
  donLeft: number,
): number | undefined {
  for (let don = 0; don <= donLeft; don++) {
    if (peekCounter(pool, power + POWER_PER_DON * don, targetPower).wouldConnect) return don
  }
  return undefined
}

/** Returns the bonus for an attack after which the other attackers can win the game, or come close to it. */
export function estimateLethalSetup(
  attackers: readonly SimCard[],
  attackerIdx: number,
  counterPool: readonly number[],
  cardsSpent: readonly number[],
  op: SimSide,
  hitsLeader: boolean,
): 0 | 12 | 30 | 60 {
  const life = op.life.length
  if (!op.leader || life === 0) return 0

  // `spend` changes the pool it gets, so this works on a copy to leave the caller's pool as it
  // was.
  const pool = [...counterPool]
  spend(pool, cardsSpent)
  let hits = hitsLeader ? 1 : 0
  for (const other of strongestFirst(attackers.toSpliced(attackerIdx, 1))) {
    const peek = peekCounter(pool, other.power, op.leader.power || DEFAULT_LEADER_POWER)
    if (peek.wouldConnect) hits++
    else spend(pool, peek.cardsSpent)
  }
  // With 2 Life, 3 hits give 60, 2 give 30 and 1 gives 12. The test for 2 Life keeps a side at 1
  // Life from yielding 12 without a single hit.
  if (hits >= life + 1) return 60
  if (hits >= life) return 30
  return hits >= life - 1 && life >= 2 ? 12 : 0
}

/**
 * Removes one entry per spent counter, so a value spent twice goes twice. A value that the pool
 * doesn't hold is ignored.
 */
function spend(pool: number[], counters: readonly number[]): void {
  for (const counter of counters) {
    const index = pool.indexOf(counter)
    if (index >= 0) pool.splice(index, 1)
  }
}
