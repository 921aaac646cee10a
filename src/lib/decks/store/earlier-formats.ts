import { browserList, browserText } from '@/lib/base/browser-store'
import { buildSharedList } from '../deck-list-text'
import { hasDeckId, type LocalDeck, storedDecks } from './local-deck'

export const LEGACY_SHARED_KEY = 'holvane.testHand.savedDecks.v2'
export const LEGACY_BUILDER_KEY = 'holvane.deckBuilder.decks.v1'
export const MIGRATED_FLAG = 'holvane.decks.migrated.v1'

type EarlierDeck = Pick<LocalDeck, 'id' | 'name'> & Partial<LocalDeck> & { savedAt?: number }

const testerDecks = browserList<EarlierDeck>(LEGACY_SHARED_KEY, hasDeckId)
const builderDecks = browserList<EarlierDeck>(LEGACY_BUILDER_KEY, hasDeckId)
const migrated = browserText(MIGRATED_FLAG)

/**
 * Imports the decks from the time when the builder and the hand tester each had their own store. Does so only
 * once.
 */
export function migrateIfNeeded(): void {
  if (migrated.read()) return
  const decks = storedDecks.read()
  const missing = readEarlierDecks().filter((earlier) => !decks.some(({ id }) => id === earlier.id))
  // If the browser has no room for the imported decks, the next read retries the import.
  if (missing.length === 0 || storedDecks.tryWrite([...decks, ...missing])) migrated.tryWrite('1')
}

/**
 * Saves a copy of the decks in the hand tester's old format, which tabs opened before an update still read.
 */
export function writeMirror(decks: LocalDeck[]): void {
  testerDecks.tryWrite(
    decks.map(({ id, name, list, tcg, tags, updatedAt }) => ({
      id,
      name,
      list,
      tcg,
      tags,
      savedAt: updatedAt,
    })),
  )
}

function readEarlierDecks(): LocalDeck[] {
  const now = Date.now()
  const decks = new Map<string, LocalDeck>()
  for (const deck of builderDecks.read()) {
    decks.set(deck.id, {
      id: deck.id,
      name: deck.name,
      tcg: deck.tcg ?? 'onepiece',
      list: buildSharedList(deck),
      leader: deck.leader ?? null,
      entries: deck.entries ?? [],
      createdAt: deck.createdAt ?? now,
      updatedAt: deck.updatedAt ?? now,
    })
  }
  for (const { id, name, tcg, list, tags, savedAt } of testerDecks.read()) {
    const known = decks.get(id)
    const time = savedAt ?? now
    decks.set(
      id,
      known
        ? { ...known, tags: tags ?? known.tags, updatedAt: Math.max(known.updatedAt, savedAt ?? 0) }
        : { id, name, tcg: tcg ?? 'onepiece', list: list ?? '', tags, createdAt: time, updatedAt: time },
    )
  }
  return [...decks.values()]
}
