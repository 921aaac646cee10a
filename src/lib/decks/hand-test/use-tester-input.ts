import { useEffect, useRef, useState } from 'react'
import { toast } from '@/lib/base/toast'
import type { CardLookups } from '@/lib/one-piece-cards'
import { trySaveDeck } from '../deck-actions'
import { findPrint, readList } from '../read-list'
import { consumeActiveDeck, getAllDecks, getDeck } from '../store/holvane-decks'
import type { LocalDeck } from '../store/local-deck'
import { useDeleteDeck } from '../use-delete-deck'
import type { CardTagMap } from './card-tags'
import { NO_INPUT, readRememberedInput, rememberInput, type TesterInput } from './remembered-input'

/** The list, game and tags under test, and the saved decks that they are loaded from and saved to. */
export function useTesterInput() {
  /** `null` until the remembered input has been read, so that an empty input doesn't overwrite it. */
  const [restored, setRestored] = useState<TesterInput | null>(null)
  const [savedDecks, setSavedDecks] = useState<LocalDeck[]>([])
  const [loadedDeck, setLoadedDeck] = useState<LocalDeck | null>(null)
  const deleteDeck = useDeleteDeck()
  const hasOpened = useRef(false)
  const input = restored ?? NO_INPUT

  useEffect(() => {
    if (hasOpened.current) return
    hasOpened.current = true
    setSavedDecks(getAllDecks())
    const handedOver = consumeActiveDeck()
    if (handedOver) loadDeck(handedOver)
    // What was typed before hydration wins over the input remembered from the last visit.
    else setRestored((typed) => typed ?? readRememberedInput())
  })

  useEffect(() => {
    if (restored) rememberInput(restored)
  }, [restored])

  function loadDeck(listed: LocalDeck) {
    // Another tab may have changed the deck since it was listed here.
    const deck = getDeck(listed.id) ?? listed
    setRestored({ deckList: deck.list ?? '', tcg: deck.tcg ?? 'onepiece', tags: deck.tags ?? {} })
    setLoadedDeck(deck)
    toast.success(`Loaded "${deck.name}".`)
  }

  /**
   * Saves the input as a deck, or updates the deck that already has this name. Returns whether saving
   * succeeded.
   */
  function commitSave(typedName: string, lookups: CardLookups): boolean {
    const name = typedName.trim()
    if (!name) {
      toast.error('Enter a deck name.')
      return false
    }
    const known = getAllDecks().find((deck) => deck.name.toLowerCase() === name.toLowerCase())
    const now = Date.now()
    const { unreadList, ...cards } = readList(input.deckList, findPrint([loadedDeck, known], lookups))
    const saved = trySaveDeck({
      id: known?.id ?? String(now),
      name,
      tcg: input.tcg,
      list: input.deckList,
      tags: input.tags,
      createdAt: known?.createdAt ?? now,
      updatedAt: now,
      ...(!unreadList && cards),
    })
    if (!saved) return false
    setSavedDecks(getAllDecks())
    setLoadedDeck(saved)
    toast.success(known ? 'Deck updated' : 'Deck saved locally')
    return true
  }

  return {
    input,
    savedDecks,
    loadedDeck,
    loadDeck,
    commitSave,
    change: (changes: Partial<TesterInput>) =>
      setRestored((current) => ({ ...(current ?? NO_INPUT), ...changes })),
    changeTags: (change: (tags: CardTagMap) => CardTagMap) =>
      setRestored((current) => current && { ...current, tags: change(current.tags) }),
    async deleteSaved(id: string) {
      if (await deleteDeck(id)) setSavedDecks(getAllDecks())
    },
  }
}
