import { groupBy } from '@/lib/base/group-by'
import { normalizeCardCode, parseDeckList } from '@/lib/deck-parser'
import type { DozadCardRow, NormalizedCard } from '@/lib/dozad-cards'
import type { SelectedDeck } from './deck-selection'

/** A card's code as a deck spells it. If a deck spells it in two ways, there are two references. */
export type CardReference = {
  code: string
  raw: string
  copies: number
  deckName: string
  deckSource: string
}

export type DeckCard = {
  code: string
  /** The first spelling found. */
  rawCode: string
  references: CardReference[]
}

/** A card with its row in our database. `outside` is the result of the audit's second source. */
export type ExaminedCard<Outside = NormalizedCard | null> = DeckCard & {
  row: DozadCardRow | undefined
  outside: Outside
}

/**
 * What a run examined. A cancelled run has only the cards that it reached and the decks that contain them.
 */
export type Examination<Outside = NormalizedCard | null> = {
  decks: SelectedDeck[]
  /** Counts every copy of the examined cards. */
  totalRefs: number
  /** The number of codes in all decks, even if the run was cancelled before `cards` had them all. */
  codeCount: number
  cards: ExaminedCard<Outside>[]
}

export function referencesOf({ deck, sourceLabel }: SelectedDeck): CardReference[] {
  const texts = [...(deck.leader_code ? [deck.leader_code] : []), ...parseDeckList(deck.list).cards]
  return [...groupBy(texts, (raw) => raw)].map(([raw, copies]) => ({
    code: normalizeCardCode(raw),
    raw,
    copies: copies.length,
    deckName: deck.deck_name,
    deckSource: sourceLabel,
  }))
}

export const countCopies = (references: CardReference[]) =>
  references.reduce((sum, { copies }) => sum + copies, 0)

/** Lists each card of the decks once, in the order in which they first occur. */
export function collectCards(decks: SelectedDeck[]): DeckCard[] {
  return [...groupBy(decks.flatMap(referencesOf), ({ code }) => code)].map(([code, references]) => ({
    code,
    rawCode: references[0]!.raw,
    references,
  }))
}

export const deckNamesOf = ({ references }: DeckCard) => [...new Set(references.map((one) => one.deckName))]

export const setFromCode = (code: string) => /^([A-Z]+\d{0,3})-/.exec(code)?.[1] ?? '?'
