import { useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { MIN_SEARCH_LENGTH, officialCardsQuery } from './card-picker-queries'

const TYPING_PAUSE_MS = 200

/** The cards for what stands in the search box, once its typist pauses. Closed, it asks nothing. */
export function useCardSearch(game: string, language: string, typed: string, isOpen: boolean) {
  const [text, setText] = useState(typed.trim())
  useEffect(() => {
    const timer = setTimeout(() => setText(typed.trim()), TYPING_PAUSE_MS)
    return () => clearTimeout(timer)
  }, [typed])

  const isShown = isOpen && text.length >= MIN_SEARCH_LENGTH
  const { data, isPending, isError } = useQuery({
    ...officialCardsQuery(game, language, text),
    enabled: isShown,
  })
  return { isShown, isSearching: isPending && !isError, cards: (isShown && data) || [] }
}
