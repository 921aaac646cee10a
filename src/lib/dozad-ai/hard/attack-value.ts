/*
 * Puts a number on one attack and sorts it into high, medium or low value. Leader and character
 * targets are scored from separate lists of terms, whose sum is added to a scaled-down Normal
 * score. Character targets draw on the threat entries and blocker classes that the caller has
 * prepared by uid.
 */
import type { AiAttackCandidate } from '../attack-choice'
import { explainTerms, firstOf, type Term } from '../score-sheet'
import type { BlockerClass } from './blocker-class'
import { isEngine, type ThreatEntry } from './board-threats'
import { HIGH_VALUE_THRESHOLD, LOW_VALUE_THRESHOLD_AV } from './tuning'

export type AttackValue = { total: number; classification: 'high' | 'medium' | 'low'; reasons: string[] }

const BLOCKER_CLASS_TERMS: Record<BlockerClass, Term> = {
  critical: ['critical blocker removal', 18],
  standard: ['standard blocker removal', 6],
  disposable: ['disposable blocker low value', -4],
}

/** Rates an attack for the Hard opponent. A twentieth of the Normal opponent's score is added. */
export function scoreAttackValue(
  pair: AiAttackCandidate,
  { lifeCount }: { lifeCount: number },
  threatsByUid: ReadonlyMap<string, ThreatEntry>,
  visibleBlockers: number,
  blockerClassesByUid: ReadonlyMap<string, BlockerClass>,
): AttackValue {
  // Negative if the attacker is too weak; a gap of 0 still connects.
  const gap = pair.attackerPower - pair.targetEffectivePower
  const threat = threatsByUid.get(pair.targetUid)
  const blockerClass = blockerClassesByUid.get(pair.targetUid)
  const hasBlocker = threat?.hasBlocker ?? false

  // A blocker earns points several times: its 6 threat points are doubled to 12, removal adds 14,
  // and its class adds 18, 6 or -4. An attack that falls 2000 short loses 22 for not connecting
  // and 6 more for the larger target.
  const { score, reasons } = explainTerms(
    pair.targetKind === 'leader'
      ? [
          ['life pressure', (6 - lifeCount) * 6, lifeCount < 6],
          ['counter drain', 4],
          ['lethal execution', 60, pair.isLethal],
          firstOf(['connects', 8, gap >= 0], ['under-power vs leader', -4]),
          ['no expected damage', -3, pair.expectedDamage <= 0 && !pair.isLethal],
        ]
      : [
          threat && ['threat removal', 2 * threat.threatScore, threat.threatScore !== 0],
          ['blocker removal', 14, hasBlocker],
          threat && ['searcher/engine removal', 6, isEngine(threat)],
          ['lethal setup', 10, hasBlocker && visibleBlockers === 1 && lifeCount <= 2],
          blockerClass && BLOCKER_CLASS_TERMS[blockerClass],
          firstOf(['connects', 4, gap >= 0], ['cannot connect', -22]),
          ['attacking larger target', -6, gap < -1000],
        ],
  )
  // Example: a non-lethal Leader attack at 2 Life with equal power and some expected damage scores
  // 24 + 4 + 8 = 36. A Normal score of 200 adds 10, for a total of 46.
  const total = Math.round(pair.score / 20) + score
  return { total, classification: classify(total), reasons }
}

function classify(total: number): AttackValue['classification'] {
  if (total >= HIGH_VALUE_THRESHOLD) return 'high'
  return total <= LOW_VALUE_THRESHOLD_AV ? 'low' : 'medium'
}
