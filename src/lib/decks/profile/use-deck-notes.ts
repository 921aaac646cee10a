import { useEffect, useState } from 'react'
import { toast } from '@/lib/base/toast'
import { makeLocalId } from '../working-deck'
import { type DeckNotes, loadNotes, NOTES_KEY, saveNotes } from './deck-notes'

/** A matchup note as edited in the dialog. A new one has no id. */
export type MatchupDraft = { id?: string; title: string; body: string }

export function useDeckNotes(deckId: string) {
  const [saved, setSaved] = useState(() => loadNotes(deckId))
  const [unsaved, setUnsaved] = useState<Partial<DeckNotes>>({})
  const notes = { ...saved, ...unsaved }

  // A save writes all notes, so it would delete those that another tab has added since.
  useEffect(() => {
    const follow = ({ key }: StorageEvent) => key === NOTES_KEY && setSaved(loadNotes(deckId))
    window.addEventListener('storage', follow)
    return () => window.removeEventListener('storage', follow)
  }, [deckId])

  /** Saves changed notes. If saving fails, the notes stay on the screen. */
  function save(changes: Partial<DeckNotes>, notice?: string) {
    const changed = { ...notes, ...changes }
    const isSaved = saveNotes(deckId, changed)
    if (isSaved) setSaved(changed)
    setUnsaved(isSaved ? {} : { ...unsaved, ...changes })
    if (!isSaved) toast.error('Could not save notes (storage full?).')
    else if (notice) toast.success(notice)
  }

  /** Saves a matchup note. Returns `false` if it has no title. */
  function saveMatchup({ id, title, body }: MatchupDraft): boolean {
    if (!title.trim()) {
      toast.warning('Give the matchup a title (e.g. “vs Blackbeard”).')
      return false
    }
    const note = {
      id: id ?? makeLocalId('mu'),
      title: title.trim(),
      body: body.trim(),
      updatedAt: Date.now(),
    }
    // Another tab may have deleted the note since it was opened.
    const matchups = notes.matchups.some((other) => other.id === id)
      ? notes.matchups.map((other) => (other.id === id ? note : other))
      : [note, ...notes.matchups]
    save({ matchups }, 'Matchup note saved.')
    return true
  }

  function addVersionNote(text: string): boolean {
    if (!text.trim()) {
      toast.warning('Write a quick change note first.')
      return false
    }
    const note = { id: makeLocalId('v'), body: text.trim(), createdAt: Date.now() }
    save({ versions: [note, ...notes.versions] }, 'Version note added.')
    return true
  }

  return {
    ...notes,
    type: (field: 'mulligan' | 'tech', text: string) => setUnsaved({ ...unsaved, [field]: text }),
    saveTyped: () => save({}),
    saveMatchup,
    deleteMatchup: (id: string) =>
      save({ matchups: notes.matchups.filter((note) => note.id !== id) }, 'Matchup note removed.'),
    addVersionNote,
    deleteVersionNote: (id: string) => save({ versions: notes.versions.filter((note) => note.id !== id) }),
  }
}

export type NotesEditor = ReturnType<typeof useDeckNotes>
