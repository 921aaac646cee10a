import { type CardMeta, DEFAULT_LEADER_POWER, getBasePower, POWER_PER_DON } from '@/lib/dozad-keywords'
import type { BattleZone } from '@/lib/simulator/engine/board'
import { basePowerOf, effectText, isBlocker, isRush, metaNum, metaStr } from './card-readers'
import { BLANK_CARD, type SimCard, type SimSide } from './sim-side'

export type AiCardView = {
  uid: string
  name: string
  rested: boolean
  playedThisTurn?: boolean
  /** The printed power. 0 or less counts as unknown. */
  basePower: number
  attachedDon: number
  meta: CardMeta
}

type OpenSide = {
  leader?: AiCardView | null
  characters: AiCardView[]
  lifeCount: number
  donActiveCount: number
}

export type AiSelfView = OpenSide & { hand: AiCardView[]; turn: number }

/** The other side's hand is hidden: decisions get its size and nothing else. */
export type AiOpponentView = OpenSide & { handSize: number }

export type AiStyle = 'beginner' | 'aggressive' | 'balanced' | 'defensive'

export type AiDecisionInput = {
  self: AiSelfView
  opponent: AiOpponentView
  /** If given, only these cards may attack. */
  legalAttackers?: { zone: BattleZone; uid: string }[]
  style?: AiStyle
}

// Three functions for a card's power. They differ only when the printed power is unknown; merging them would
// change how the opponent plays with cards that lack data.

function powerWithDon(card: AiCardView, whenUnknown: number): number {
  return (card.basePower > 0 ? card.basePower : whenUnknown) + POWER_PER_DON * (card.attachedDon ?? 0)
}

/** Returns the power for attacks. An unknown printed power counts as 5000 for a Leader, 0 for a Character. */
export function effPower(card: AiCardView, isLeader = false): number {
  return powerWithDon(card, isLeader ? DEFAULT_LEADER_POWER : 0)
}

/** Returns the power for the Normal defence. Without a `basePower`, uses the power in `meta`, else 5000. */
export function effectivePower(card: AiCardView): number {
  return powerWithDon(card, getBasePower(card.meta) ?? DEFAULT_LEADER_POWER)
}

/** Returns the power for the Hard defence. Without a `basePower`, uses the power in `meta`, else 0. */
export function effectivePowerOf(card: AiCardView): number {
  return powerWithDon(card, basePowerOf(card.meta))
}

export function activeBlockers(characters: readonly AiCardView[]): AiCardView[] {
  return characters.filter((card) => !card.rested && isBlocker(card.meta))
}

/** Converts a card for the scorers. Its power includes the attached DON!!. */
export function viewToSim(view: AiCardView, isLeader = false): SimCard {
  const { meta } = view
  return {
    uid: view.uid,
    name: view.name,
    code: metaStr(meta, 'cardCode') || metaStr(meta, 'code') || view.name,
    cost: metaNum(meta, 'cost'),
    power: effPower(view, isLeader),
    counter: metaNum(meta, 'counter'),
    type: (metaStr(meta, 'type') || (isLeader ? 'LEADER' : 'CHARACTER')).toUpperCase(),
    effect: effectText(meta),
    rested: Boolean(view.rested),
    playedThisTurn: Boolean(view.playedThisTurn),
    hasRush: isRush(meta),
    hasBlocker: isBlocker(meta),
    color: metaStr(meta, 'color') || null,
  }
}

function stubs(owner: 'me' | 'op', name: 'life' | 'hand', length: number): SimCard[] {
  const counter = name === 'hand' ? 1000 : 0
  return Array.from({ length }, (_, index) => ({
    ...BLANK_CARD,
    uid: `${owner}-${name}-${index}`,
    name,
    counter,
  }))
}

function openSideToSim(view: OpenSide, side: SimSide['side'], hand: SimCard[], life: SimCard[]): SimSide {
  return {
    side,
    deck: [],
    hand,
    life,
    leader: view.leader ? viewToSim(view.leader, true) : null,
    characters: view.characters.map((card) => viewToSim(card)),
    stages: [],
    activeDon: view.donActiveCount,
    totalDon: view.donActiveCount,
  }
}

/** Converts the opponent's side. Its hand is empty, so a lethal check against it expects no counters. */
export function publicToSim(opponent: AiOpponentView): SimSide {
  return openSideToSim(opponent, 'enemy', [], stubs('op', 'life', opponent.lifeCount))
}

export function selfToSim(self: AiSelfView): SimSide {
  return openSideToSim(
    self,
    'ally',
    stubs('me', 'hand', self.hand.length),
    stubs('me', 'life', self.lifeCount),
  )
}
