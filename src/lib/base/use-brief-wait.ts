import { useEffect, useState } from 'react'

const LONGEST_WAIT_MS = 4000

/**
 * True while something loads, for a few seconds at most. Content may wait for it so that the page doesn't
 * shift, but must also appear if the response never comes.
 */
export function useBriefWait(isLoading: boolean): boolean {
  const [isOver, setIsOver] = useState(false)
  useEffect(() => {
    if (!isLoading) return
    const timer = setTimeout(() => setIsOver(true), LONGEST_WAIT_MS)
    return () => clearTimeout(timer)
  }, [isLoading])
  return isLoading && !isOver
}
