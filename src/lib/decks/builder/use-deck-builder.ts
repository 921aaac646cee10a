import { useCallback, useEffect, useMemo, useState } from 'react'
import { toast } from '@/lib/base/toast'
import { saveDeckTo, trySaveDeck } from '../deck-actions'
import { computeDeckStats } from '../deck-stats'
import { getAllDecks, getDeck } from '../store/holvane-decks'
import { useDeleteDeck } from '../use-delete-deck'
import { copyOfDeck, emptyDeck, toWorkingDeck, type WorkingDeck } from '../working-deck'
import { validateDeck } from './deck-validation'
import { useCardSearch } from './use-card-search'
import { useDeckImport } from './use-deck-import'
import { useWorkingDeck } from './use-working-deck'

export type BuilderView = 'builder' | 'library' | 'public'

const readSavedDecks = () => getAllDecks().map(toWorkingDeck)

/** Combines the working deck with the saved decks, the card search and the import. */
export function useDeckBuilder() {
  const { deck, isCurrent, replace, update, edit, question, dismissQuestion } = useWorkingDeck()
  const deleteDeck = useDeleteDeck()
  const search = useCardSearch((card) => edit({ type: 'attach', card }))
  const listImport = useDeckImport(search, edit)
  const [view, setView] = useState<BuilderView>('builder')
  const [savedDecks, setSavedDecks] = useState<WorkingDeck[]>([])
  const stats = useMemo(() => computeDeckStats(deck.entries), [deck.entries])

  const refreshSavedDecks = useCallback(() => setSavedDecks(readSavedDecks()), [])
  useEffect(() => {
    refreshSavedDecks()
    // Another tab may change the saved decks. Opening and saving an outdated version here would undo its
    // changes.
    window.addEventListener('storage', refreshSavedDecks)
    return () => window.removeEventListener('storage', refreshSavedDecks)
  }, [refreshSavedDecks])

  function store(changed: WorkingDeck) {
    const saved = saveDeckTo(changed)
    refreshSavedDecks()
    return saved
  }

  /** Opens another view and scrolls to the top, because the clicked button may be far down the page. */
  function openView(next: BuilderView) {
    refreshSavedDecks()
    setView(next)
    window.scrollTo({ top: 0 })
  }

  function openDeck(next: WorkingDeck, notice: string) {
    replace(next)
    openView('builder')
    toast.success(notice)
  }

  return {
    deck,
    stats,
    validation: validateDeck(deck, stats),
    edit,
    question,
    dismissQuestion,
    search,
    listImport,
    view,
    setView(next: BuilderView) {
      // The cards of a cloned deck may have been added since the last refresh.
      refreshSavedDecks()
      setView(next)
    },
    openView,
    savedDecks,
    refreshSavedDecks,
    store,
    saveDeck() {
      if (!deck.name.trim()) toast.warning('Give the deck a name first.')
      else if (store(deck)) toast.success(`Saved “${deck.name}”.`)
    },
    duplicateDeck(source: WorkingDeck) {
      if (store(replace(copyOfDeck(source)))) toast.success('Deck duplicated.')
    },
    loadDeck(saved: WorkingDeck) {
      openDeck(saved, `Loaded “${saved.name}”.`)
      if (saved.unreadList) listImport.readOwnList(saved.unreadList)
    },
    startBlankDeck: () => openDeck(emptyDeck(), 'New blank deck.'),
    async deleteSaved(id: string) {
      if (!(await deleteDeck(id))) return
      if (isCurrent(id)) update({ publishedBy: null })
      refreshSavedDecks()
      toast.success('Deck deleted.')
    },
    /**
     * Saves which account has published a deck, if any. By now, the user may have edited that deck or opened
     * another one.
     */
    keepPublisher(deckId: string, publishedBy: string | null) {
      const stored = getDeck(deckId)
      if (isCurrent(deckId)) saveDeckTo(update({ publishedBy }))
      else if (stored) trySaveDeck({ ...stored, publishedBy })
      refreshSavedDecks()
    },
  }
}

export type DeckBuilder = ReturnType<typeof useDeckBuilder>
