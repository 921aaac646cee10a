// What each kind of loss costs the defender, in points.
import { cardCostOf, isBlocker } from './card-readers'
import type { AiCardView } from './views'

export const LETHAL_COST = 1000
export const BLOCKER_REST_COST = 6
export const BANISH_SURCHARGE = 6

/** Cost of losing one Life card, by the number of Life cards before the loss. With 5 or more, it is 10. */
const LIFE_CARD_COSTS: Record<number, number> = { 4: 14, 3: 22, 2: 35 }

export function lifeLossCost(lifeCount: number, damage: number): { cost: number; lethal: boolean } {
  if (lifeCount - damage <= 0) return { cost: LETHAL_COST, lethal: true }
  let cost = 0
  for (let life = lifeCount; life > lifeCount - damage; life--) cost += LIFE_CARD_COSTS[life] ?? 10
  return { cost, lethal: false }
}

export function counterSpendCost(card: AiCardView, counterValue: number): number {
  return 8 + (4 * counterValue) / 1000 + 0.5 * cardCostOf(card.meta)
}

export function characterLossCost(card: AiCardView | null | undefined): number {
  if (!card) return 30
  return 10 + 3 * cardCostOf(card.meta) + (isBlocker(card.meta) ? 12 : 0)
}
