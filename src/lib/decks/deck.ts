import type { NormalizedCard } from '@/lib/dozad-cards'

/** Number of cards in a full deck, not counting the Leader. */
export const MAX_MAIN_DECK = 50
export const MAX_COPIES = 4

export const CARD_COLORS = ['Red', 'Green', 'Blue', 'Purple', 'Black', 'Yellow'] as const

export type DeckEntry = {
  card: NormalizedCard
  qty: number
  /** Marks a placeholder for a code whose card wasn't found. */
  unknown?: true
}

/** A deck's cards, with one entry per card code, in the order in which they were added. */
export type DeckCards = { leader: NormalizedCard | null; entries: DeckEntry[] }

export type EntryKind = 'Character' | 'Event' | 'Stage' | 'Unknown' | 'Other'

export type DeckGroup = { kind: EntryKind; entries: DeckEntry[] }

export function makeUnknownCard(code: string): NormalizedCard {
  return {
    name: 'Unknown card',
    cardCode: code,
    set: null,
    type: null,
    cost: null,
    color: null,
    counter: null,
    power: null,
    rarity: null,
    family: null,
    effect: null,
    image: null,
    imageUrl: null,
    source: 'optcgapi',
  }
}

export const isLeader = (card: NormalizedCard) => card.type?.toLowerCase() === 'leader'

export const hasCards = ({ leader, entries }: DeckCards) => leader !== null || entries.length > 0

export function totalMain({ entries }: Pick<DeckCards, 'entries'>): number {
  return entries.reduce((total, { qty }) => total + qty, 0)
}

/**
 * Returns a card's colours without duplicates. The card API writes "Red/Green" or "Red Green", our catalogue
 * "Red-Green".
 */
export function cardColors(card: { color: unknown } | null): string[] {
  const colors = new Map<string, string>()
  for (const text of [card?.color].flat()) {
    if (typeof text !== 'string') continue
    for (const color of text.split(/[/,&+|\s-]+/)) {
      if (color && !colors.has(color.toLowerCase())) colors.set(color.toLowerCase(), color)
    }
  }
  return [...colors.values()]
}

export function leaderColorSet(leader: NormalizedCard | null): Set<string> {
  return new Set(cardColors(leader).map((color) => color.toLowerCase()))
}

/** Returns whether a card shares no colour with the Leader; `false` if either has no colour at all. */
export function isOffColor(card: NormalizedCard, leaderColors: ReadonlySet<string>): boolean {
  const colors = cardColors(card)
  if (leaderColors.size === 0 || colors.length === 0) return false
  return !colors.some((color) => leaderColors.has(color.toLowerCase()))
}

export function offColorEntries({ leader, entries }: DeckCards): DeckEntry[] {
  const leaderColors = leaderColorSet(leader)
  return entries.filter(({ card, unknown }) => !unknown && isOffColor(card, leaderColors))
}

export function entryKind({ card, unknown }: DeckEntry): EntryKind {
  if (unknown) return 'Unknown'
  const type = card.type?.toLowerCase() ?? ''
  return (
    (['Character', 'Event', 'Stage'] as const).find((kind) => type.includes(kind.toLowerCase())) ?? 'Other'
  )
}

/** Returns the non-empty groups in the given order, each with its cheapest cards first. */
export function groupEntries(entries: DeckEntry[], order: readonly EntryKind[]): DeckGroup[] {
  const byCost = entries.toSorted((a, b) => (a.card.cost ?? 0) - (b.card.cost ?? 0))
  return order
    .map((kind) => ({ kind, entries: byCost.filter((entry) => entryKind(entry) === kind) }))
    .filter((group) => group.entries.length > 0)
}
