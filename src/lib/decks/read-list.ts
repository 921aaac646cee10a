import { ownValue } from '@/lib/base/own-keys'
import { readDeckLines } from '@/lib/deck-parser'
import type { CardLookups } from '@/lib/one-piece-cards'
import { type DeckCards, type DeckEntry, isLeader } from './deck'
import { buildSharedList } from './deck-list-text'

type FoundCard = Pick<DeckEntry, 'card' | 'unknown'>

/** Finds the card of a line by its name, or by the whole line where prints count. */
type FindCard = (name: string, line: string) => FoundCard | undefined

type ReadList = DeckCards & { unreadList: string | null }

/** Turns a list into cards as far as `find` knows them. The other lines stay as they are. */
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

/** Finds the cards that a deck already has. */
export function findIn({ leader, entries }: Partial<DeckCards>): FindCard {
  const cards: FoundCard[] = [...(leader ? [{ card: leader }] : []), ...(entries ?? [])]
  const known = new Map<string | undefined, FoundCard>()
  for (const { card, unknown } of cards) {
    const name = readDeckLines(buildSharedList({ leader: card }))[0]?.entry?.name
    known.set(printCode(card.cardCode) ?? name?.toLowerCase(), { card, ...(unknown && { unknown }) })
  }
  return (name, line) => known.get(printCode(line) ?? name.toLowerCase()) ?? known.get(name.toLowerCase())
}

/** The code of an alternative print, such as OP01-016_P1. The parser reads it as its card. */
const printCode = (text: string) => /[A-Z]+\d*-\d+_\w+/i.exec(text)?.[0].toUpperCase()

export const findLookedUp =
  (lookups: CardLookups): FindCard =>
  (name) => {
    const card = ownValue(lookups, name)?.card
    return card && { card }
  }

/** The lookup knows cards, but the decks may hold alternative prints of them. The first deck's count. */
export function findPrint(decks: (Partial<DeckCards> | null | undefined)[], lookups: CardLookups): FindCard {
  const [findCard, ...finders] = [findLookedUp(lookups), ...decks.map((deck) => findIn(deck ?? {}))]
  return (name, line) => {
    const prints = finders.flatMap((find) => find(name, line) ?? [])
    return prints.find(({ unknown }) => !unknown) ?? findCard(name, line) ?? prints[0]
  }
}
