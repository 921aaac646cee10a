import { useLocation, useSearch } from '@tanstack/react-router'
import { useState } from 'react'
import { ADMIN_TABS } from './admin-tabs'

/**
 * The open tab: the one that the address names, until staff open another. The address does not follow them, but each
 * new arrival that names a tab opens it.
 */
export function useOpenTab(): [tab: string, openTab: (tab: string) => void] {
  const entry = useLocation({ select: ({ state }) => state.__TSR_key })
  const { tab: named } = useSearch({ from: '/admin' })
  const wanted = ADMIN_TABS.find(({ id }) => id === named)?.id
  const [tab, openTab] = useState(wanted ?? ADMIN_TABS[0]!.id)
  const [lastEntry, setLastEntry] = useState(entry)
  if (entry !== lastEntry) {
    setLastEntry(entry)
    if (wanted) openTab(wanted)
  }
  return [tab, openTab]
}
