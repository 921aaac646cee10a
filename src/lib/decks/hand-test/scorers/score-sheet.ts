import { type CardRoleTag, type CardTagMap, effectiveTags, extractCost } from '../card-tags'
import { type HandCounts, NO_COUNTS } from '../hand-evaluation'

/** Everything that a scorer knows about a card. */
export type HandCard = { name: string; tags: string[]; cost: number | null }

/** Names that a scorer proposes for the verdict; the score decides whether they are used. */
export type VerdictHints = Partial<Record<'great' | 'aggressive' | 'defensive' | 'bad', string | false>>

type Finding = { when: boolean; points?: number; positive?: string; warning?: string }

export type ScoreSheet = {
  /** Sum of the points that each card is worth on its own. */
  cardPoints: number
  /** Points and remarks for the hand as a whole, in the order in which the report lists them. */
  findings: Finding[]
  hints: VerdictHints
  stats: HandCounts
}

export function readHand(names: readonly string[], tags: CardTagMap): HandCard[] {
  return names.map((name) => ({
    name: name.toLowerCase(),
    tags: effectiveTags(name, tags),
    cost: extractCost(name),
  }))
}

export type CardTest = (card: HandCard) => boolean

export const count = (hand: HandCard[], ...anyOf: CardTest[]) =>
  hand.filter((card) => anyOf.some((test) => test(card))).length

export const tagged =
  (...anyOf: CardRoleTag[]): CardTest =>
  (card) =>
    anyOf.some((tag) => card.tags.includes(tag))

/** Tests whether a name contains one of the words, even inside another word: "land" is found in "Island". */
export const named =
  (...anyOf: string[]): CardTest =>
  (card) =>
    anyOf.some((word) => card.name.includes(word))

export const countEarly = (hand: HandCard[], highestCost: number) =>
  count(hand, tagged('Low Cost'), ({ cost }) => cost !== null && cost <= highestCost)

export const countHigh = (hand: HandCard[], lowestCost: number) =>
  count(hand, tagged('High Cost'), ({ cost }) => cost !== null && cost >= lowestCost)

/** Returns the counts that mean the same in every game; the others are 0. */
export function commonCounts(hand: HandCard[]): HandCounts {
  const unique = new Set(hand.map(({ name }) => name)).size
  return { ...NO_COUNTS, size: hand.length, bricks: count(hand, tagged('Brick')), unique }
}
