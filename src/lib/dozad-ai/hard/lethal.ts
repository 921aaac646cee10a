/*
 * Decides whether the attackers ready this turn are enough to finish the opponent, and how far
 * that answer can be relied on. The check is a chain of exits: no Leader or attacker, too few
 * attackers, too many blockers, too little DON. The first that fails fixes the reason. What passes
 * is a line of the strongest attackers with the DON they need, and its counts are then turned into
 * a confidence tier.
 */
import { hasKeyword, POWER_PER_DON } from '@/lib/dozad-keywords'
import type { BattleZone } from '@/lib/simulator/engine/board'
import { sum } from '../score-sheet'
import { type AiCardView, type AiOpponentView, type AiSelfView, activeBlockers, effPower } from '../views'

export type LethalTier = 'high' | 'medium' | 'low'
export type LethalConfidence = { tier: LethalTier; reasons: string[] }

export type LethalFailure =
  'no_legal_leader_attack' | 'insufficient_attackers' | 'visible_blocker_prevented' | 'insufficient_power'

/**
 * Exactly one of `failedReason` and `confidence` is null: a failure has no confidence, and a
 * lethal line has no failure.
 */
export type HardLethalCheck = {
  lethalAvailable: boolean
  /** The attackers' uids, strongest first. */
  recommendedAttackSequence: string[]
  /**
   * On failure this is 0, except for `insufficient_power`, where it holds the DON that the line
   * would have needed.
   */
  requiredDONAllocation: number
  reason: string
  failedReason: LethalFailure | null
  confidence: LethalTier | null
  confidenceReasons: string[]
}

export function canHitLeader(card: AiCardView, zone: BattleZone, turn: number): boolean {
  if (card.rested) return false
  if (zone === 'leader') return turn >= 2
  return !card.playedThisTurn || hasKeyword(card.meta, 'Rush')
}

function unavailable(
  failedReason: LethalFailure,
  reason: string,
  requiredDONAllocation = 0,
): HardLethalCheck {
  return {
    lethalAvailable: false,
    recommendedAttackSequence: [],
    requiredDONAllocation,
    reason,
    failedReason,
    confidence: null,
    confidenceReasons: [],
  }
}

/**
 * Checks whether this turn's attacks can win the game. Each blocker absorbs one attack; counters and Double
 * Attack are ignored.
 */
export function evaluateHardLethal(self: AiSelfView, opponent: AiOpponentView): HardLethalCheck {
  if (!opponent.leader) return unavailable('no_legal_leader_attack', 'opponent has no leader')
  const attackers = listSwings(self)
  if (attackers.length === 0) return unavailable('no_legal_leader_attack', 'no legal leader attack available')

  // One swing for each Life card and a last one for the Leader, so 2 Life need 3 swings.
  const swingsNeeded = opponent.lifeCount + 1
  const visibleBlockers = activeBlockers(opponent.characters).length
  if (attackers.length < swingsNeeded) {
    return unavailable(
      'insufficient_attackers',
      `need ${swingsNeeded} swings, only ${attackers.length} legal attackers`,
    )
  }
  // With 3 swings needed, 4 attackers still pass against 1 blocker but fail against 2. The plain
  // count is tested first so that blockers are blamed only when they make the difference.
  if (attackers.length - visibleBlockers < swingsNeeded) {
    const reason = `visible blockers (${visibleBlockers}) reduce usable swings below ${swingsNeeded}`
    return unavailable('visible_blocker_prevented', reason)
  }

  // Sorting in place changes no view, because `listSwings` builds a new array. Taking the
  // strongest attackers keeps the DON cost as low as possible.
  const swings = attackers.sort((a, b) => b.power - a.power).slice(0, swingsNeeded)
  const leaderPower = effPower(opponent.leader, true)
  const tooWeak = swings.filter(({ power }) => power < leaderPower)
  // Rounded up per attacker, since each needs its own whole DON: two that are half a
  // `POWER_PER_DON` short need 2, not 1. Reaching the Leader's power exactly is enough.
  const donNeeded = sum(tooWeak.map(({ power }) => Math.ceil((leaderPower - power) / POWER_PER_DON)))
  const donAvailable = self.donActiveCount
  if (donNeeded > donAvailable) {
    const reason = `need ${donNeeded} DON to meet leader power, have ${donAvailable}`
    return unavailable('insufficient_power', reason, donNeeded)
  }

  const { tier, reasons } = classifyLethalConfidence({
    legalAttackers: attackers.length,
    swingsNeeded,
    visibleBlockers,
    donNeeded,
    donAvailable,
    underPowerCount: tooWeak.length,
  })
  const doubts = reasons.length > 0 ? ` (${reasons.join('; ')})` : ''
  return {
    lethalAvailable: true,
    recommendedAttackSequence: swings.map(({ uid }) => uid),
    requiredDONAllocation: donNeeded,
    reason: `lethal: ${swingsNeeded} swings vs life=${opponent.lifeCount}, blockers=${visibleBlockers}, DON needed=${donNeeded}/${donAvailable}, confidence=${tier}${doubts}`,
    failedReason: null,
    confidence: tier,
    confidenceReasons: reasons,
  }
}

function listSwings({ leader, characters, turn }: AiSelfView): { uid: string; power: number }[] {
  const inZone = (zone: BattleZone, cards: AiCardView[]) =>
    cards
      .filter((card) => canHitLeader(card, zone, turn))
      .map((card) => ({ uid: card.uid, power: effPower(card, zone === 'leader') }))
  return [...inZone('leader', leader ? [leader] : []), ...inZone('character', characters)]
}

type LethalLine = {
  legalAttackers: number
  swingsNeeded: number
  visibleBlockers: number
  donNeeded: number
  donAvailable: number
  underPowerCount: number
}

/**
 * Rates a lethal line: high if there is no reason for doubt, medium if there is one, low if there are more.
 */
export function classifyLethalConfidence(line: LethalLine): LethalConfidence {
  const { visibleBlockers, donNeeded, donAvailable, underPowerCount } = line
  const surplus = line.legalAttackers - visibleBlockers - line.swingsNeeded
  const spend = donNeeded >= donAvailable ? 'DON fully consumed' : 'heavy DON spend'
  // Without any DON needed, 5 attackers, 1 blocker and 3 swings leave a surplus of 1, so the
  // blocker alone gives medium. With 4 attackers the surplus is 0 as well, and the tier drops to
  // low. Spending exactly half of the DON isn't a doubt yet.
  const reasons = [
    surplus <= 0 && `tight attacker count (surplus=${surplus})`,
    visibleBlockers > 0 && `visible blockers (${visibleBlockers}) absorb key attacks`,
    underPowerCount > 0 && `${underPowerCount} attacker(s) need DON to meet leader power`,
    donAvailable > 0 && donNeeded > donAvailable / 2 && `${spend} (${donNeeded}/${donAvailable})`,
  ].filter((reason) => reason !== false)
  if (reasons.length === 0) return { tier: 'high', reasons }
  return { tier: reasons.length === 1 ? 'medium' : 'low', reasons }
}
