/*
 * Decides how to answer one attack by pricing each response in points and taking the cheapest. An
 * attack that doesn't connect is accepted at once. Otherwise the damage is priced first, and the
 * options to accept, counter and block are built from that price, the hand and the active
 * Blockers. Accepting is open in every position, while the other two drop out when they can't be
 * done. The result carries all the prices beside the choice.
 */
import { pluralize } from '@/lib/base/pluralize'
import { calculateCounterValue, evaluateCombat } from '@/lib/dozad-keywords'
import type { BattleZone } from '@/lib/simulator/engine/board'
import {
  BANISH_SURCHARGE,
  BLOCKER_REST_COST,
  characterLossCost,
  counterSpendCost,
  LETHAL_COST,
  lifeLossCost,
} from './defense-costs'
import { highest, sum } from './score-sheet'
import { type AiCardView, type AiSelfView, type AiStyle, activeBlockers, effectivePower } from './views'

export type AiDefenseInput = {
  self: Pick<AiSelfView, 'characters' | 'hand' | 'lifeCount'>
  attackerPower: number
  attackerIsUnblockable: boolean
  attackerIsDoubleAttack: boolean
  attackerIsBanish: boolean
  targetKind: BattleZone
  targetEffectivePower: number
  style?: AiStyle
  /**
   * Used only when a Character is attacked. Without it, the loss is priced at a flat 30.
   */
  targetCharacter?: AiCardView | null
}

export type DefenseAction = 'accept' | 'counter' | 'block'

/** The costs of the three ways to defend. A way that isn't possible has the cost `null`. */
export type DefenseValuation = {
  engine: 'defense-value-v1'
  lifeBefore: number
  lifeAfterIfHit: number
  lethal: boolean
  acceptCost: number
  acceptDetail: string
  counterCost: number | null
  counterDetail: string
  blockCost: number | null
  blockDetail: string
  chosen: DefenseAction
}

/**
 * `counterUids` is empty unless the action is to counter, and `blockerUid` is present only for a
 * block.
 */
export type AiDefenseDecision = {
  action: DefenseAction
  counterUids: string[]
  blockerUid?: string
  reason: string
  /** Missing if the attack is too weak to need a defence. */
  valuation?: DefenseValuation
}

type Option = Omit<AiDefenseDecision, 'reason' | 'valuation'> & { cost: number; detail: string }

/** Chooses the cheapest of accepting, countering and blocking; among equal costs, the first in that order. */
export function chooseDefense(input: AiDefenseInput): AiDefenseDecision {
  const combat = evaluateCombat(input.attackerPower, input.targetEffectivePower)
  if (!combat.connects) {
    return { action: 'accept', counterUids: [], reason: 'target already exceeds attacker power (no damage)' }
  }

  const hit = assessHit(input)
  const accept = acceptOption(hit, input.style)
  const counter = counterOption(input.self.hand, combat.counterToBlock)
  const block = input.attackerIsUnblockable ? undefined : blockOption(input)
  // The stable sort keeps this array order on equal costs, so the order is part of the rule.
  // `accept` always exists, which is why `options[0]!` can't be undefined.
  const options = [accept, counter, block]
    .filter((option) => option !== undefined)
    .sort((a, b) => a.cost - b.cost)
  const { action, counterUids, blockerUid, detail } = options[0]!
  // Costs are rounded for the text only, so two options can read the same although one is cheaper.
  const summary = options.map((option) => `${option.action}=${Math.round(option.cost)}`).join(' vs ')
  const whyNoBlock = input.attackerIsUnblockable ? 'attacker is Unblockable' : 'no active blocker available'
  return {
    action,
    counterUids,
    ...(blockerUid !== undefined && { blockerUid }),
    reason: `${action}: ${detail} — chose lowest cost (${summary})`,
    valuation: {
      engine: 'defense-value-v1',
      lifeBefore: input.self.lifeCount,
      lifeAfterIfHit: hit.lifeAfter,
      lethal: hit.lethal,
      acceptCost: accept.cost,
      acceptDetail: accept.detail,
      counterCost: counter?.cost ?? null,
      counterDetail: counter?.detail ?? 'no viable counter combo in hand',
      blockCost: block?.cost ?? null,
      blockDetail: block?.detail ?? whyNoBlock,
      chosen: action,
    },
  }
}

export function damageOf({ attackerIsDoubleAttack }: { attackerIsDoubleAttack: boolean }): number {
  return attackerIsDoubleAttack ? 2 : 1
}

type Hit = { cost: number; detail: string; lethal: boolean; lifeAfter: number }

function assessHit(input: AiDefenseInput): Hit {
  const life = input.self.lifeCount
  if (input.targetKind === 'leader') {
    // Damage that uses up the whole Life count is lethal. A Double Attack at 4 Life costs 14 + 22
    // = 36; at 2 Life it costs 1000.
    const { cost, lethal } = lifeLossCost(life, damageOf(input))
    const lifeAfter = Math.max(0, life - damageOf(input))
    const price = lethal ? `(LETHAL +${LETHAL_COST})` : `= ${cost} pts`
    return { cost, detail: `life ${life}→${lifeAfter} ${price}`, lethal, lifeAfter }
  }
  // A lost Character leaves Life unchanged, so this branch is never lethal. A Blocker of cost 3 is
  // worth 10 + 9 + 12 = 31, or 37 with Banish.
  const loss = characterLossCost(input.targetCharacter)
  const surcharge = input.attackerIsBanish ? BANISH_SURCHARGE : 0
  const detail = `lose ${input.targetCharacter?.name ?? 'character'} ≈ ${loss}${surcharge ? ` + banish ${surcharge}` : ''}`
  return { cost: loss + surcharge, detail, lethal: false, lifeAfter: life }
}

/**
 * Scales the price of accepting only: a hit of 14 becomes 16.8 for a defensive style and 11.9 for
 * an aggressive one. A style without an entry leaves it unchanged.
 */
const STYLE_FACTORS: Partial<Record<AiStyle, number>> = { defensive: 1.2, aggressive: 0.85 }

function acceptOption(hit: Hit, style: AiStyle | undefined): Option {
  // A lethal hit keeps its full 1000, so an aggressive style can't discount losing the game.
  const factor = style && !hit.lethal ? STYLE_FACTORS[style] : undefined
  const cost = hit.cost * (factor ?? 1)
  const styled = factor ? ` × style[${style}] ${factor.toFixed(2)} = ${Math.round(cost)}` : ''
  return { action: 'accept', counterUids: [], cost, detail: hit.detail + styled }
}

/** Returns the cards that have a counter value, largest first. */
export function counterCardsFromHand(hand: readonly AiCardView[]): { card: AiCardView; value: number }[] {
  return hand
    .map((card) => ({ card, value: calculateCounterValue(card.meta) }))
    .filter(({ value }) => value > 0)
    .sort((a, b) => b.value - a.value)
}

/**
 * Returns the option of countering with the lowest counter values first, or `undefined` if the hand can't
 * stop the attack.
 */
function counterOption(hand: readonly AiCardView[], needed: number): Option | undefined {
  const spent = []
  let paid = 0
  // The helper returns a new array, so sorting it in place leaves the hand as it was. If 2000 is
  // needed and the hand holds a 1000 and a 2000 card, the 1000 goes first and falls short, so the
  // 2000 follows and 3000 is paid.
  for (const counter of counterCardsFromHand(hand).sort((a, b) => a.value - b.value)) {
    if (paid >= needed) break
    spent.push(counter)
    paid += counter.value
  }
  // An option that pays only part of the need would lose the cards and still take the hit, so it
  // isn't offered.
  if (paid < needed) return undefined
  const cost = sum(spent.map(({ card, value }) => counterSpendCost(card, value)))
  return {
    action: 'counter',
    counterUids: spent.map(({ card }) => card.uid),
    cost,
    detail: `+${paid} from ${pluralize(spent.length, 'card')} (need +${needed}) = ${Math.round(cost)} pts`,
  }
}

function blockOption({ self, attackerPower }: AiDefenseInput): Option | undefined {
  const options = activeBlockers(self.characters).map((blocker): Option => {
    const power = effectivePower(blocker)
    // Equal power loses the Blocker too. A survivor costs only the 6 points for resting, while a
    // lost Blocker of cost 3 comes to 6 + 31 = 37.
    const isLost = power <= attackerPower
    const cost = BLOCKER_REST_COST + (isLost ? characterLossCost(blocker) : 0)
    const detail = `${blocker.name} (${power}) ${isLost ? "K.O.'d" : 'survives'} = ${Math.round(cost)} pts`
    return { action: 'block', counterUids: [], blockerUid: blocker.uid, cost, detail }
  })
  // The cost is negated because `highest` picks the largest value. With no active Blocker the
  // result is `undefined`, and `chooseDefense` filters the option out.
  return highest(options, (option) => -option.cost)
}
