/*
 * Stores the notes of all decks in one browser map, keyed by deck id. Loading fills gaps with
 * empty values, and changes rewrite the whole map through one helper that catches storage errors.
 */
import { browserMap } from '@/lib/base/browser-store'

export type MatchupNote = { id: string; title: string; body: string; updatedAt: number }

export type VersionNote = { id: string; body: string; createdAt: number }

/** Both lists have the newest note first. */
export type DeckNotes = { matchups: MatchupNote[]; versions: VersionNote[]; mulligan: string; tech: string }

export const NOTES_KEY = 'holvane.deckBuilder.notes.v1'

const store = browserMap<Partial<DeckNotes>>(NOTES_KEY)

export function loadNotes(deckId: string): DeckNotes {
  // Stored entries may lack fields, and an unknown deck has no entry, so callers still get
  // complete notes.
  const { matchups, versions, mulligan, tech } = store.read().get(deckId) ?? {}
  return { matchups: matchups ?? [], versions: versions ?? [], mulligan: mulligan ?? '', tech: tech ?? '' }
}

/** Saves a deck's notes. Returns whether the browser could save them. */
export function saveNotes(deckId: string, notes: DeckNotes): boolean {
  // Replaces the deck's entry, so `notes` must contain everything to be kept.
  return write(store.read().set(deckId, notes))
}

export function deleteNotes(deckId: string): void {
  const allNotes = store.read()
  if (allNotes.delete(deckId)) write(allNotes)
}

/**
 * Turns a storage error into false. `saveNotes` passes that on, while `deleteNotes` leaves it at
 * the logged error.
 */
function write(allNotes: Map<string, Partial<DeckNotes>>): boolean {
  try {
    store.write(allNotes)
    return true
  } catch (error) {
    console.error('[deck-notes] not saved', error)
    return false
  }
}
