/*
 * Holds the state of the card search: library, text, filters and latest answer. A search stores
 * what it finds in the browser, reloads the library from there and passes the first card to
 * `onFound`. The results are recomputed on each render from the answer and the filtered library.
 */
import { useEffect, useRef, useState } from 'react'
import type { NormalizedCard } from '@/lib/dozad-cards'
import { addToLibrary, filterLibrary, listResults, NO_FILTERS, readCardLibrary } from './card-library'
import { NOTHING_FOUND, searchByCode } from './search-by-code'

/**
 * The card library with its filters, and the search that adds cards to it. Only the latest search's results
 * are shown.
 */
export function useCardSearch(onFound: (card: NormalizedCard) => void) {
  const [library, setLibrary] = useState<NormalizedCard[]>([])
  const [text, setText] = useState('')
  const [filters, setFilters] = useState(NO_FILTERS)
  const [answer, setAnswer] = useState(NOTHING_FOUND)
  const [isSearching, setSearching] = useState(false)
  const newest = useRef(0)

  useEffect(() => setLibrary(readCardLibrary()), [])

  function keepCards(cards: NormalizedCard[]) {
    addToLibrary(cards)
    // Reading back gives the sorted cards with their sets normalized.
    setLibrary(readCardLibrary())
  }

  async function runSearch(searched: string) {
    const request = ++newest.current
    setText(searched)
    setAnswer(NOTHING_FOUND)
    setSearching(true)
    const found = await searchByCode(searched.trim())
    // Runs for an overtaken search too: its cards are still kept and reported, and just its answer
    // is discarded below.
    if (found.cards[0]) {
      keepCards(found.cards)
      onFound(found.cards[0])
    }
    if (request === newest.current) {
      setAnswer(found)
      setSearching(false)
    }
    return found
  }

  return {
    library,
    keepCards,
    text,
    setText,
    filters,
    setFilters,
    isSearching,
    info: answer.info,
    results: listResults(answer.cards, filterLibrary(library, text, filters)),
    runSearch,
  }
}

export type CardSearch = ReturnType<typeof useCardSearch>
