import { createContext, use, useEffect, useEffectEvent } from 'react'

export const KeepRow = createContext<(isKept: boolean) => void>(() => {})

/**
 * Keeps a row of a staff list in its place while a text is being typed there. A decision may be stored without its
 * answer, and the next read then leaves the row out; it may fail, too.
 */
export function useKeptRow(isKept: boolean) {
  const keep = useEffectEvent(use(KeepRow))
  useEffect(() => {
    if (!isKept) return
    keep(true)
    return () => keep(false)
  }, [isKept])
}
