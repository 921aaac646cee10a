import { useQuery } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { MIN_SEARCH_LENGTH, officialCardsQuery } from './card-picker-queries'

const TYPING_PAUSE_MS = 200

/**
 * Returns the cards for the search box, after a pause in typing. Sends no request while the box is closed.
 */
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
