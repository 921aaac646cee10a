import { useRouterState, useSearch } from '@tanstack/react-router'
import { useEffect, useEffectEvent, useState } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { canSeeTab, visibleTabs } from './admin-tabs'

/**
 * Returns the open tab. Opening one doesn't change the URL. Navigating to a URL with a tab opens that tab and
 * calls `onArrival`.
 */
export function useOpenTab(onArrival: () => void): [tab: string, openTab: (tab: string) => void] {
  // During a navigation, `location` changes before the route's search does, and `resolvedLocation` after it.
  const entry = useRouterState({
    select: ({ resolvedLocation, location }) => (resolvedLocation ?? location).state.__TSR_key,
  })
  const { tab: named } = useSearch({ from: '/admin' })
  const { isAdmin } = useAuth()
  const wanted = canSeeTab(named, isAdmin) ? named : undefined
  const [tab, openTab] = useState(wanted)
  const [lastEntry, setLastEntry] = useState(entry)
  if (entry !== lastEntry) {
    setLastEntry(entry)
    if (wanted) openTab(wanted)
  }

  const reportArrival = useEffectEvent(onArrival)
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for every navigation, even to the tab that is already open
  useEffect(() => {
    if (wanted) reportArrival()
  }, [entry, wanted])

  return [tab && canSeeTab(tab, isAdmin) ? tab : visibleTabs(isAdmin)[0]!.id, openTab]
}
