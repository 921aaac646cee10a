import { useEffect, useEffectEvent, useState } from 'react'
import { parseTitle, type TitleSuggestion } from './title-parser'

const TYPING_PAUSE_MS = 180

/**
 * Returns what a title says about its item, after a pause in typing. Also passes it to `onFound`, which fills
 * in the form.
 */
export function useTitleSuggestion(
  typed: string,
  onFound: (found: TitleSuggestion) => void,
): TitleSuggestion {
  const [suggestion, setSuggestion] = useState<TitleSuggestion>({})
  const report = useEffectEvent(onFound)
  const title = typed.trim()
  useEffect(() => {
    const timer = setTimeout(() => {
      const found = parseTitle(title)
      setSuggestion(found)
      report(found)
    }, TYPING_PAUSE_MS)
    return () => clearTimeout(timer)
  }, [title])
  return title ? suggestion : {}
}
