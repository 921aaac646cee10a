import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { toast } from '@/lib/base/toast'
import { restoreOpenDeck, saveOpenDeck, takeOtherTabsChanges } from '../store/open-deck'
import { emptyDeck, type WorkingDeck } from '../working-deck'
import { type DeckEdit, type DeckQuestion, editDeck } from './edit-deck'

/**
 * The deck being edited. It is saved only when it changes, so that the first render's empty deck doesn't
 * overwrite a saved one.
 */
export function useWorkingDeck() {
  const [deck, setDeck] = useState(emptyDeck)
  const [question, setQuestion] = useState<DeckQuestion | null>(null)
  /** The latest deck. Callbacks that waited for the network would otherwise change an outdated version. */
  const current = useRef(deck)

  useLayoutEffect(() => {
    current.current = { ...current.current, ...restoreOpenDeck() }
    setDeck(current.current)
  }, [])

  useEffect(() => {
    function follow(event: StorageEvent) {
      current.current = takeOtherTabsChanges(current.current, event)
      setDeck(current.current)
    }
    window.addEventListener('storage', follow)
    return () => window.removeEventListener('storage', follow)
  }, [])

  function replace(next: WorkingDeck) {
    current.current = next
    setDeck(next)
    saveOpenDeck(next)
    return next
  }

  const update = (changes: Partial<WorkingDeck>) =>
    replace({ ...current.current, ...changes, updatedAt: Date.now() })

  function edit(change: DeckEdit) {
    const outcome = editDeck(current.current, change)
    if (outcome.changes) update(outcome.changes)
    if (outcome.notice) toast[outcome.notice.kind](outcome.notice.text)
    if (outcome.question) setQuestion(outcome.question)
  }

  return {
    deck,
    isCurrent: (id: string) => current.current.id === id,
    replace,
    update,
    edit,
    question,
    dismissQuestion: () => setQuestion(null),
  }
}
