import { browserText } from '@/lib/base/browser-store'
import { buildSharedList } from '../deck-list-text'
import { migrateIfNeeded, writeMirror } from './earlier-formats'
import { type LocalDeck, storedDecks } from './local-deck'
import { updateOpenDeck } from './open-deck'

export const ACTIVE_KEY = 'holvaneActiveDeckId'

const activeDeckId = browserText(ACTIVE_KEY)

/** Returns the saved decks, the most recently changed first. */
export function getAllDecks(tcg?: string): LocalDeck[] {
  return readAll()
    .filter((deck) => !tcg || deck.tcg === tcg)
    .sort((a, b) => b.updatedAt - a.updatedAt)
}

export function getDeck(id: string): LocalDeck | null {
  return readAll().find((deck) => deck.id === id) ?? null
}

type DeckToSave = Omit<LocalDeck, 'list' | 'createdAt' | 'updatedAt'> & Partial<LocalDeck>

/**
 * Saves a deck. Fields that the caller leaves out, other than the list and the times, keep their saved
 * values, so that one tool's save doesn't remove what another has added. Throws if the browser can't save the
 * deck.
 */
export function saveDeck(deck: DeckToSave): LocalDeck {
  const decks = readAll()
  const now = Date.now()
  const list = deck.list?.trim() ? deck.list : buildSharedList(deck)
  const record = { ...deck, list, createdAt: deck.createdAt ?? now, updatedAt: now }
  const place = decks.findIndex(({ id }) => id === deck.id)
  const before = decks[place]
  const after = { ...before, ...record }
  writeAll(before ? decks.with(place, after) : [...decks, after])
  updateOpenDeck(before, after)
  return record
}

export function deleteDeck(id: string): void {
  writeAll(readAll().filter((deck) => deck.id !== id))
  if (activeDeckId.read() === id) activeDeckId.remove()
}

/** Marks the deck that the next tool loads when it opens. */
export function setActiveDeck(id: string): void {
  activeDeckId.tryWrite(id)
}

/** Returns the deck marked by `setActiveDeck`, and removes the mark. */
export function consumeActiveDeck(): LocalDeck | null {
  const id = activeDeckId.read()
  const deck = id ? getDeck(id) : null
  if (deck) activeDeckId.remove()
  return deck
}

function readAll(): LocalDeck[] {
  migrateIfNeeded()
  return storedDecks.read()
}

function writeAll(decks: LocalDeck[]): void {
  try {
    storedDecks.write(decks)
  } catch (error) {
    console.error('holvane-decks: writeAll failed', error)
    throw error
  }
  writeMirror(decks)
}
