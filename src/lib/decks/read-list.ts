import { ownValue } from '@/lib/base/own-keys'
import { readDeckLines } from '@/lib/deck-parser'
import type { CardLookups } from '@/lib/one-piece-cards'
import { type DeckCards, type DeckEntry, isLeader } from './deck'
import { buildSharedList } from './deck-list-text'

type FoundCard = Pick<DeckEntry, 'card' | 'unknown'>

/** Finds a line's card by its name, or by the whole line, which may name an alternative print. */
type FindCard = (name: string, line: string) => FoundCard | undefined

type ReadList = DeckCards & { unreadList: string | null }

/** Turns a list into cards. Lines whose card `find` doesn't know are returned as `unreadList`. */
export function readList(list: string, find: FindCard): ReadList {
  let leader: DeckCards['leader'] = null
  const entries = new Map<string, DeckEntry>()
  const unread: string[] = []
  for (const { text, entry } of readDeckLines(list)) {
    if (!entry) continue
    const found = find(entry.name, text)
    if (!found) {
      unread.push(text)
      continue
    }
    const { cardCode } = found.card
    if (isLeader(found.card) && (!leader || leader.cardCode === cardCode)) leader = found.card
    else entries.set(cardCode, { ...found, qty: entry.qty + (entries.get(cardCode)?.qty ?? 0) })
  }
  return { leader, entries: [...entries.values()], unreadList: unread.join('\n') || null }
}

/** Returns a `FindCard` that finds the cards in a deck. */
export function findIn({ leader, entries }: Partial<DeckCards>): FindCard {
  const cards: FoundCard[] = [...(leader ? [{ card: leader }] : []), ...(entries ?? [])]
  const known = new Map<string | undefined, FoundCard>()
  for (const { card, unknown } of cards) {
    const name = readDeckLines(buildSharedList({ leader: card }))[0]?.entry?.name
    known.set(printCode(card.cardCode) ?? name?.toLowerCase(), { card, ...(unknown && { unknown }) })
  }
  return (name, line) => known.get(printCode(line) ?? name.toLowerCase()) ?? known.get(name.toLowerCase())
}

/** Returns the code of an alternative print, such as OP01-016_P1, which the parser reads as OP01-016. */
const printCode = (text: string) => /[A-Z]+\d*-\d+_\w+/i.exec(text)?.[0].toUpperCase()

export const findLookedUp =
  (lookups: CardLookups): FindCard =>
  (name) => {
    const card = ownValue(lookups, name)?.card
    return card && { card }
  }

/**
 * Returns a `FindCard` that prefers the prints in the given decks, in the decks' order, to the regular cards
 * in `lookups`.
 */
export function findPrint(decks: (Partial<DeckCards> | null | undefined)[], lookups: CardLookups): FindCard {
  const [findCard, ...finders] = [findLookedUp(lookups), ...decks.map((deck) => findIn(deck ?? {}))]
  return (name, line) => {
    const prints = finders.flatMap((find) => find(name, line) ?? [])
    return prints.find(({ unknown }) => !unknown) ?? findCard(name, line) ?? prints[0]
  }
}
