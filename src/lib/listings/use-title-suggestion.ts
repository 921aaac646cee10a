import { useEffect, useEffectEvent, useState } from 'react'
import { parseTitle, type TitleSuggestion } from './title-parser'

const TYPING_PAUSE_MS = 180
/** The pause after a short word, which may be half a name, like "Kr" of Krenko. No name starts with "JP". */
const SHORT_WORD_PAUSE_MS = 1000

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
    const pause = /(?<!\S)(?!jpn?$)\S{1,4}$/i.test(title) ? SHORT_WORD_PAUSE_MS : TYPING_PAUSE_MS
    const timer = setTimeout(() => {
      const found = parseTitle(title)
      setSuggestion(found)
      report(found)
    }, pause)
    return () => clearTimeout(timer)
  }, [title])
  return title ? suggestion : {}
}
