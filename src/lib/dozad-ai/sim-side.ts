import type { BoardSide } from '@/lib/dozad-rules'

/** A card for the scorers and the headless game. The latter uses 0 for numbers missing from its data. */
export type SimCard = {
  uid: string
  name: string
  code: string
  cost: number
  power: number
  counter: number
  /** In upper case. In a headless game, it is empty for a card without data. */
  type: string
  effect: string
  rested: boolean
  playedThisTurn: boolean
  hasRush: boolean
  hasBlocker: boolean
  /** Several colours are separated by "/" or ",". */
  color: string | null
}

/**
 * One side of a game, lighter than a `Board`: it has no trash, and its DON!! are two counts. Index 0 is the
 * top of the deck and of Life.
 */
export type SimSide = {
  /** `ally`: the computer opponent's own side. */
  side: BoardSide | 'ally'
  deck: SimCard[]
  hand: SimCard[]
  life: SimCard[]
  leader: SimCard | null
  /** In a headless game, in the order in which they were played. */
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

/** Returns the Leader, if there is one, followed by the Characters. */
export function fightersOf<Card>({
  leader,
  characters,
}: {
  leader?: Card | null
  characters: readonly Card[]
}): Card[] {
  return leader ? [leader, ...characters] : [...characters]
}

/** Returns the counter values in a known hand, largest first. For a hidden hand see `hidden-hand.ts`. */
export function estimateCounterPool(side: SimSide): number[] {
  return side.hand
    .map((card) => card.counter)
    .filter((counter) => counter > 0)
    .sort((a, b) => b - a)
}
