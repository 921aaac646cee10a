import { useQueryClient } from '@tanstack/react-query'
import { useLocation, useSearch } from '@tanstack/react-router'
import { useEffect, useState } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { refreshWaitingWork } from '@/lib/staff/console/console-queries'
import { canSeeTab, visibleTabs } from './admin-tabs'

/**
 * The open tab: the one that the address names, until staff open another. The address does not follow them, but each
 * new arrival that names a tab opens it.
 */
export function useOpenTab(): [tab: string, openTab: (tab: string) => void] {
  const entry = useLocation({ select: ({ state }) => state.__TSR_key })
  const { tab: named } = useSearch({ from: '/admin' })
  const { isAdmin } = useAuth()
  const wanted = canSeeTab(named, isAdmin) ? named : undefined
  const [tab, openTab] = useState(wanted)
  const [lastEntry, setLastEntry] = useState(entry)
  if (entry !== lastEntry) {
    setLastEntry(entry)
    if (wanted) openTab(wanted)
  }

  const queryClient = useQueryClient()
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each arrival, also at the same tab
  useEffect(() => {
    if (wanted) refreshWaitingWork(queryClient)
  }, [entry, wanted, queryClient])

  return [tab && canSeeTab(tab, isAdmin) ? tab : visibleTabs(isAdmin)[0]!.id, openTab]
}
