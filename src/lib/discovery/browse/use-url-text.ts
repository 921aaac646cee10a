import { useRouter } from '@tanstack/react-router'
import { useEffect, useEffectEvent, useState } from 'react'

type Options = {
  /** The pause in typing (ms) after which the text is written to the URL. */
  delay?: number
  /** Returns the URL's value for a text: "1,500" becomes 1500. */
  clean?: (text: string) => string
}

const asTyped = (text: string) => text

/**
 * The text of an input whose value is saved in the URL. Typed text is written there. When the URL changes for
 * another reason (Back, a link, "Clear all"), the input follows, and text that was not yet written is
 * dropped.
 */
export function useUrlText(
  stored: string,
  write: (text: string) => void,
  { delay = 300, clean = asTyped }: Options = {},
) {
  const router = useRouter()
  const [text, setText] = useState(stored)
  const [seen, setSeen] = useState(stored)
  // Values that this input has written but that aren't in the URL yet. The user may have continued typing in
  // the meantime.
  const [underway, setUnderway] = useState<string[]>([])

  if (stored !== seen) {
    const place = underway.indexOf(stored)
    setSeen(stored)
    setUnderway(place < 0 ? [] : underway.slice(place + 1))
    if (place < 0) setText(stored)
  }

  const settle = useEffectEvent(() => {
    // Another page may be loading already, and writing now would navigate back to this one.
    if (router.latestLocation.pathname !== router.state.resolvedLocation?.pathname) return
    setUnderway([...underway, clean(text)])
    write(clean(text))
  })

  const isWritten = clean(text) === (underway.at(-1) ?? stored)
  useEffect(() => {
    if (isWritten) return
    const timer = setTimeout(settle, delay, text)
    return () => clearTimeout(timer)
  }, [text, isWritten, delay])

  return [text, setText] as const
}
