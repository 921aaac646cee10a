import type { BoardSide } from '@/lib/dozad-rules'

/** A card as the scorers and the headless game see it. A number that its data lacks is 0. */
export type SimCard = {
  uid: string
  name: string
  code: string
  cost: number
  power: number
  counter: number
  /** In upper case; empty for a card without data. */
  type: string
  effect: string
  rested: boolean
  playedThisTurn: boolean
  hasRush: boolean
  hasBlocker: boolean
  /** Several colours stand in one text. */
  color: string | null
}

/** Lighter than a `Board`: it has no trash, and its DON!! are two counts. Index 0 is the top of deck and Life. */
export type SimSide = {
  /** `ally`: the opponent's view of itself. */
  side: BoardSide | 'ally'
  deck: SimCard[]
  hand: SimCard[]
  life: SimCard[]
  leader: SimCard | null
  /** In the order of play. */
  characters: SimCard[]
  stages: SimCard[]
  activeDon: number
  totalDon: number
}

export const BLANK_CARD: Readonly<SimCard> = {
  uid: '',
  name: '',
  code: '',
  cost: 0,
  power: 0,
  counter: 0,
  type: 'CHARACTER',
  effect: '',
  rested: false,
  playedThisTurn: false,
  hasRush: false,
  hasBlocker: false,
  color: null,
}

/** The Leader, if there is one, and then the Characters. */
export function fightersOf<Card>({
  leader,
  characters,
}: {
  leader?: Card | null
  characters: readonly Card[]
}): Card[] {
  return leader ? [leader, ...characters] : [...characters]
}

/** The counter values of a hand that lies open, largest first. For a hidden hand see `hidden-hand.ts`. */
export function estimateCounterPool(side: SimSide): number[] {
  return side.hand
    .map((card) => card.counter)
    .filter((counter) => counter > 0)
    .sort((a, b) => b - a)
}
