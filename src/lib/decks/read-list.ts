import { ownValue } from '@/lib/base/own-keys'
import { parseDeckList } from '@/lib/deck-parser'
import type { CardLookups } from '@/lib/one-piece-cards'
import { type DeckCards, type DeckEntry, isLeader } from './deck'
import { buildSharedList } from './deck-list-text'

type FoundCard = Pick<DeckEntry, 'card' | 'unknown'>

type ReadList = DeckCards & { unreadList: string | null }

/** Turns a list into cards as far as `find` knows them by their name in the list. The other lines stay as they are. */
export function readList(list: string, find: (name: string) => FoundCard | undefined): ReadList {
  const read: DeckCards = { leader: null, entries: [] }
  const unknown = new Set<string>()
  for (const { name, qty } of parseDeckList(list).entries) {
    const found = find(name)
    if (!found) unknown.add(name.toLowerCase())
    else if (isLeader(found.card) && !read.leader) read.leader = found.card
    else read.entries.push({ ...found, qty })
  }
  const isUnread = (line: string) =>
    parseDeckList(line).entries.some(({ name }) => unknown.has(name.toLowerCase()))
  const unread = list.split('\n').filter(isUnread)
  return { ...read, unreadList: unread.join('\n') || null }
}

/** Finds the cards that a deck already has. */
export function findIn({ leader, entries }: DeckCards) {
  const cards: FoundCard[] = [...(leader ? [{ card: leader }] : []), ...entries]
  const byName = new Map(
    cards.map(({ card, unknown }) => [
      parseDeckList(buildSharedList({ leader: card })).entries[0]?.name.toLowerCase(),
      { card, ...(unknown && { unknown }) },
    ]),
  )
  return (name: string) => byName.get(name.toLowerCase())
}

export const findLookedUp = (lookups: CardLookups) => (name: string) => {
  const card = ownValue(lookups, name)?.card
  return card && { card }
}
