import type { ReactNode } from 'react'
import { ModerationList } from '@/components/staff/moderation/ModerationList'

export type AdminTab = {
  /** In links to the console: /admin?tab=flagged */
  id: string
  label: string
  /** Exists only while the tab is open. Load it lazily when it is large. */
  content: ReactNode
}

/** The console's tabs, in their order. */
export const TAB_GROUPS: { label: string; tabs: AdminTab[] }[] = [
  {
    label: 'Marketplace Moderation',
    tabs: [
      { id: 'pending', label: 'Pending', content: <ModerationList tab="pending" /> },
      { id: 'flagged', label: 'Flagged', content: <ModerationList tab="flagged" /> },
      { id: 'approved', label: 'Active', content: <ModerationList tab="approved" /> },
      { id: 'sold', label: 'Sold Listings', content: <ModerationList tab="sold" /> },
    ],
  },
]

export const ADMIN_TABS = TAB_GROUPS.flatMap((group) => group.tabs)
