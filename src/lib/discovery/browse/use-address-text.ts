import { useRouter } from '@tanstack/react-router'
import { useEffect, useEffectEvent, useState } from 'react'

type Options = {
  /** How long typing must have paused before the text is written. */
  delay?: number
  /** What the address will hold for a text: "1,500" is kept as 1500. */
  clean?: (text: string) => string
}

const asTyped = (text: string) => text

/**
 * The text of a box whose value lives in the address. What is typed is written there; when the address changes
 * for another reason (Back, a link, "Clear all"), the box follows, and text that was not yet written is dropped.
 */
export function useAddressText(
  stored: string,
  write: (text: string) => void,
  { delay = 300, clean = asTyped }: Options = {},
) {
  const router = useRouter()
  const [text, setText] = useState(stored)
  const [seen, setSeen] = useState(stored)
  // Written by this box and not yet seen in the address; meanwhile the user may have typed on.
  const [underway, setUnderway] = useState<string[]>([])

  if (stored !== seen) {
    const place = underway.indexOf(stored)
    setSeen(stored)
    setUnderway(place < 0 ? [] : underway.slice(place + 1))
    if (place < 0) setText(stored)
  }

  const settle = useEffectEvent(() => {
    // Another page may be on its way already: writing now would call this one back.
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
