// Plans which cards to spend as counters, so that valuable ones stay in the hand. Plans are only recorded
// (`counter-telemetry.ts`), never carried out.
import { damageOf } from '../defense'
import { sum } from '../score-sheet'
import { CLASS_ORDER, type ClassifiedCard, type CounterCardClass } from './counter-class'
import { gradeHit } from './race'

export type IncomingAttack = {
  attackerPower: number
  targetPower: number
  targetIsLeader: boolean
  attackerIsDoubleAttack: boolean
  /** How likely the remaining attacks are to end the game, from 0 to 1. */
  futureLethalRisk: number
}

export type Defender = { lifeCount: number }

export type HardCounterPlan = {
  action: 'accept' | 'counter'
  /** In the order in which they are spent, like `burnedClasses`. */
  counterUids: string[]
  spentPower: number
  neededPower: number
  wastedPower: number
  reason: string
  lethalDefense: boolean
  burnedClasses: CounterCardClass[]
}

const HIGH_RISK = 0.7
/** While Life is safe, a defence that wastes this much counter power isn't worth it. */
const OVER_DEFENSE = 2000

/** The most valuable class of cards that each tier may spend. */
const TIERS = { tier1: 'standard', tier2: 'high_value', tier3: 'critical' } as const

type Tier = keyof typeof TIERS

function poolOf(hand: readonly ClassifiedCard[], tier: Tier): ClassifiedCard[] {
  return hand
    .filter(({ counter, klass }) => counter > 0 && CLASS_ORDER[klass] <= CLASS_ORDER[TIERS[tier]])
    .sort((a, b) => CLASS_ORDER[a.klass] - CLASS_ORDER[b.klass] || a.counter - b.counter || a.score - b.score)
}

/**
 * Takes cards from the start of the pool until their counter values add up to `needed`, or all cards if they
 * never do.
 */
export function pickCheapestFromPool(
  pool: readonly ClassifiedCard[],
  needed: number,
): { picked: ClassifiedCard[]; acc: number } {
  let count = 0
  let acc = 0
  while (acc < needed && count < pool.length) acc += pool[count++]!.counter
  return { picked: pool.slice(0, count), acc }
}

function assess(attack: IncomingAttack, { lifeCount }: Defender) {
  const gap = attack.attackerPower - attack.targetPower
  return {
    // Rounded up to thousands, like printed counters, so that the smallest sufficient one shows no waste
    needed: gap < 0 ? 0 : Math.ceil((gap + 1) / 1000) * 1000,
    ...gradeHit(attack.targetIsLeader, lifeCount - damageOf(attack)),
  }
}

function accept(reason: string, neededPower: number, lethalDefense = false): HardCounterPlan {
  return {
    action: 'accept',
    counterUids: [],
    spentPower: 0,
    neededPower,
    wastedPower: 0,
    reason,
    lethalDefense,
    burnedClasses: [],
  }
}

export function decideDefenseHardM5(
  hand: readonly ClassifiedCard[],
  attack: IncomingAttack,
  self: Defender,
): HardCounterPlan {
  const { needed, isFatal, isDangerous } = assess(attack, self)
  if (needed === 0) return accept('target out-powers attacker — no counter needed', 0)

  const allowed: Tier[] = ['tier1']
  if (isDangerous || (attack.futureLethalRisk >= HIGH_RISK && self.lifeCount <= 2)) allowed.push('tier2')
  if (isFatal) allowed.push('tier3')
  const payments = allowed.map((tier) => ({ tier, ...pickCheapestFromPool(poolOf(hand, tier), needed) }))
  const { tier, picked, acc: paid } = payments.find(({ acc }) => acc >= needed) ?? payments.at(-1)!

  if (paid < needed) {
    const reason = isFatal
      ? `LETHAL DEFENSE: insufficient allowed counters (have +${paid}, need +${needed}) — accept`
      : `cannot cover +${needed} from allowed pool (escalation=${tier}) — preserve hand`
    return accept(reason, needed, isFatal)
  }
  const waste = paid - needed
  if (!isDangerous && waste >= OVER_DEFENSE)
    return accept(`over-defends by +${waste} and life is safe — accept`, needed)
  if (!attack.targetIsLeader && self.lifeCount >= 3)
    return accept('non-lethal character hit — preserve hand', needed)

  const cards = picked.map(({ klass, counter }) => `${klass}/${counter}`).join(', ')
  return {
    action: 'counter',
    counterUids: picked.map(({ uid }) => uid),
    spentPower: paid,
    neededPower: needed,
    wastedPower: waste,
    reason: `${isFatal ? 'LETHAL DEFENSE: ' : ''}spend +${paid} (need +${needed}, waste +${waste}, esc=${tier}) from ${cards}`,
    lethalDefense: isFatal,
    burnedClasses: picked.map(({ klass }) => klass),
  }
}

export type PreservationVerdict = {
  criticalDiscardPrevented: boolean
  highValueDiscardPrevented: boolean
  overDefensePrevented: boolean
  acceptedHitToPreserveHand: boolean
}

/** Returns what a plan saved by accepting a hit that could have been countered. */
export function evalPreservation(
  hand: readonly ClassifiedCard[],
  attack: IncomingAttack,
  self: Defender,
  plan: HardCounterPlan,
): PreservationVerdict {
  const { needed, isFatal, isDangerous } = assess(attack, self)
  const surplus = (tier: Tier) => sum(poolOf(hand, tier).map(({ counter }) => counter)) - needed
  const isByChoice = plan.action === 'accept' && needed > 0 && !isFatal
  const critical = isByChoice && surplus('tier2') < 0 && surplus('tier3') >= 0
  const highValue = isByChoice && !isDangerous && surplus('tier1') < 0 && surplus('tier2') >= 0
  const overDefense = isByChoice && !isDangerous && surplus('tier1') >= OVER_DEFENSE
  return {
    criticalDiscardPrevented: critical,
    highValueDiscardPrevented: highValue,
    overDefensePrevented: overDefense,
    acceptedHitToPreserveHand: critical || highValue || overDefense,
  }
}
