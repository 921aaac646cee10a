import { useLocation, useNavigate, useRouter } from '@tanstack/react-router'
import { useEffect, useState } from 'react'

declare module '@tanstack/react-router' {
  interface HistoryState {
    sellStep?: number
  }
}

/**
 * Returns the wizard's current step, from 0, a function to go to another one, and whether another page is
 * loading. Each step is a history entry, so that a phone's Back button returns to the previous step, instead
 * of leaving the page and losing all input.
 */
export function useSellStep(): [step: number, goTo: (step: number) => void, isLeaving: boolean] {
  const router = useRouter()
  const navigate = useNavigate()
  // `null` while the next page loads, since the URL is already that page's. The wizard then stays at its last
  // step, instead of showing the first one again after the listing was submitted. Routes are
  // case-insensitive, so /Sell is valid, too.
  const inAddress = useLocation({
    select: ({ pathname, state }) => (pathname.toLowerCase() === '/sell' ? (state.sellStep ?? 0) : null),
  })
  const [inHistory, setInHistory] = useState(inAddress ?? 0)
  if (inAddress !== null && inAddress !== inHistory) setInHistory(inAddress)
  const [furthest, setFurthest] = useState(0)
  const step = Math.min(inHistory, furthest)

  // After a reload, and when the user comes back after submitting, the wizard starts again at its first
  // history entry. From any other entry, Back would lead through steps that no longer exist.
  const [entriesToDrop] = useState(inHistory)
  useEffect(() => {
    if (entriesToDrop > 0) router.history.go(-entriesToDrop)
  }, [router, entriesToDrop])

  function goTo(next: number) {
    if (next <= step) return router.history.go(next - step)
    setFurthest(Math.max(furthest, next))
    navigate({ to: '.', search: true, state: { sellStep: next } })
  }
  return [step, goTo, inAddress === null]
}
