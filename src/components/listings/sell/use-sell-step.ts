import { useLocation, useNavigate, useRouter } from '@tanstack/react-router'
import { useEffect, useState } from 'react'

declare module '@tanstack/react-router' {
  interface HistoryState {
    sellStep?: number
  }
}

/**
 * The step of the wizard that shows, from 0. Each step is an entry of the browser's history, so the Back button of
 * the phone leads one step back, too, and not out of the page with everything that was entered.
 */
export function useSellStep(): [step: number, goTo: (step: number) => void] {
  const router = useRouter()
  const navigate = useNavigate()
  // While the next page loads, the address is already that page's. The wizard then stays at its last step, instead of
  // showing the first one again after the listing was submitted. Addresses are matched in any case: /Sell, too.
  const inAddress = useLocation({
    select: ({ pathname, state }) => (pathname.toLowerCase() === '/sell' ? (state.sellStep ?? 0) : null),
  })
  const [inHistory, setInHistory] = useState(inAddress ?? 0)
  if (inAddress !== null && inAddress !== inHistory) setInHistory(inAddress)
  const [furthest, setFurthest] = useState(0)
  const step = Math.min(inHistory, furthest)

  // Whoever comes back after submitting, or loads the page again, starts anew at the first entry: from any other, Back
  // would lead through steps that are gone.
  const [entriesToDrop] = useState(inHistory)
  useEffect(() => {
    if (entriesToDrop > 0) router.history.go(-entriesToDrop)
  }, [router, entriesToDrop])

  function goTo(next: number) {
    if (next <= step) return router.history.go(next - step)
    setFurthest(Math.max(furthest, next))
    navigate({ to: '.', search: true, state: { sellStep: next } })
  }
  return [step, goTo]
}
