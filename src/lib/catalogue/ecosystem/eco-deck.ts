import type { Tables } from '@/lib/backend/database-types'
import { getPlayableBaseCode } from '@/lib/catalogue/cards/card-keys'
import { parseDeckList } from '@/lib/deck-parser'
import { canonicalArchetype } from './archetype'
import type { CardRows } from './eco-card'

export type EcoDeckEntry = { code: string; qty: number }

/** A public deck, without its owner's name, since decks can be published anonymously. */
export type EcoDeck = {
  id: string
  name: string
  leader_code: string | null
  /** The label of the deck's archetype, not the leader's name as saved with the deck. */
  leader_name: string
  colors: string
  colorLabel: string
  format: string
  tags: string[]
  updated_at: string
  total: number
  unique: number
  /** In the order of the list. Two entries may share a code: OP01-001 and OP01-001_P1 are the same card. */
  entries: EcoDeckEntry[]
}

export type ListedDeck = Pick<
  Tables<'saved_decks'>,
  'id' | 'deck_name' | 'leader_code' | 'leader_name' | 'format' | 'tags' | 'updated_at'
> & { entries: EcoDeckEntry[] }

const STARTS_LIKE_A_CODE = /^[A-Z]{1,4}-?\d{0,3}-?\d{2,4}/i
/**
 * Maximum length of a card code. Members type the codes, and every page about the deck's cards repeats them.
 */
const MAX_CODE_LENGTH = 100

/** Parses the lines of a deck list that name a card by its code. */
export function parseEntries(list: string): EcoDeckEntry[] {
  return parseDeckList(list)
    .entries.filter(({ name }) => name.length <= MAX_CODE_LENGTH && STARTS_LIKE_A_CODE.test(name))
    .map(({ name, qty }) => ({ code: getPlayableBaseCode(name), qty }))
}

/** Returns the code of the saved leader, else that of the first card with a single copy. */
export function guessLeaderCode({ leader_code, entries }: ListedDeck): string | undefined {
  return leader_code?.trim().toUpperCase() || entries.find(({ qty }) => qty === 1)?.code
}

export const isLeaderCard = (card: { type: string | null } | null | undefined) =>
  /leader/i.test(card?.type ?? '')

/** `cards` contains the row of the guessed leader, if the catalogue has one. */
export function toEcoDeck(deck: ListedDeck, cards: CardRows): EcoDeck {
  const guess = guessLeaderCode(deck)
  const guessed = cards.get(guess ?? '')
  const leader = isLeaderCard(guessed) ? guessed : undefined
  const archetype = canonicalArchetype({
    // An unconfirmed guess replaces only a missing code: a blank one means that there is no leader.
    leaderCode: leader?.code ?? deck.leader_code ?? guess,
    leaderName: leader?.name ?? deck.leader_name,
    colorString: leader?.color,
    fallbackName: deck.deck_name,
  })
  return {
    id: deck.id,
    name: deck.deck_name,
    leader_code: archetype.leaderCode,
    leader_name: archetype.label,
    colors: archetype.colors,
    colorLabel: archetype.colorLabel,
    format: deck.format,
    tags: deck.tags,
    updated_at: deck.updated_at,
    total: countCopies(deck.entries),
    unique: deck.entries.length,
    entries: deck.entries,
  }
}

export const countCopies = (entries: readonly { qty: number }[]) =>
  entries.reduce((copies, { qty }) => copies + qty, 0)
