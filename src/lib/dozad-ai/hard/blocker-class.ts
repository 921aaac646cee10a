/*
 * Grades how much a blocker is worth to its owner, from its printed qualities and from how
 * urgently the owner needs it. The points of all matching terms are summed and cut into three
 * classes. The same scale serves both sides: an opposing blocker is graded by first translating
 * the situation into its owner's view.
 */
import { cardCostOf } from '../card-readers'
import { explainTerms, firstOf } from '../score-sheet'
import { type AiCardView, effectivePowerOf } from '../views'
import { hasDefensiveText } from './text-tests'

/** From the least to the most valuable. */
export const BLOCKER_CLASSES = ['disposable', 'standard', 'critical'] as const

export type BlockerClass = (typeof BLOCKER_CLASSES)[number]

export type BlockerClassification = { klass: BlockerClass; score: number; reasons: string[] }

/** The situation of the blocker's owner. */
export type BlockerContext = {
  lifeCount: number
  otherActiveBlockerCount: number
  oppCanLethalNextTurn: boolean
}

export function classifyBlocker(card: AiCardView, owner: BlockerContext): BlockerClassification {
  const cost = cardCostOf(card.meta)
  const power = effectivePowerOf(card)
  const isDefensive = hasDefensiveText(card.meta)
  // Example: cost 4 and power 5000 give 8 + 4 = 12, a standard blocker. If it is also the owner's
  // only one, it reaches 18 and becomes critical.
  const { score, reasons } = explainTerms([
    firstOf([`high cost ${cost}`, 8, cost >= 4], [`mid cost ${cost}`, 4, cost >= 3], [`low cost ${cost}`, 1]),
    firstOf([`power ${power}`, 4, power >= 5000], [`power ${power}`, 2, power >= 4000]),
    ['defensive text', 6, isDefensive],
    ['only blocker', 6, owner.otherActiveBlockerCount === 0],
    ['opp lethal threat', 8, owner.oppCanLethalNextTurn],
    firstOf(['life ≤1', 8, owner.lifeCount <= 1], ['life ≤2', 4, owner.lifeCount <= 2]),
    ['cheap vanilla body', -6, cost <= 2 && power < 4000 && !isDefensive],
  ])
  return { klass: classOf(score), score, reasons }
}

function classOf(score: number): BlockerClass {
  if (score >= 16) return 'critical'
  return score >= 8 ? 'standard' : 'disposable'
}

/** Rates an opposing blocker as its owner would. */
export function classifyOpponentBlocker(
  card: AiCardView,
  context: { oppLife: number; oppOtherBlockerCount: number; weCanLethal: boolean },
): BlockerClassification {
  // The roles swap here: our chance of lethal is the danger that the blocker's owner faces.
  return classifyBlocker(card, {
    lifeCount: context.oppLife,
    otherActiveBlockerCount: context.oppOtherBlockerCount,
    oppCanLethalNextTurn: context.weCanLethal,
  })
}
