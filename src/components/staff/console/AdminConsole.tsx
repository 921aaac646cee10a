import { useQuery } from '@tanstack/react-query'
import { Outlet, useChildMatches } from '@tanstack/react-router'
import { ShieldIcon } from 'lucide-react'
import { Suspense } from 'react'
import { Badge } from '@/components/ui/badge'
import { Skeleton } from '@/components/ui/skeleton'
import { TabPanel, Tabs } from '@/components/ui/tabs'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { adminStatsQuery } from '@/lib/staff/moderation/moderation-queries'
import { visibleGroups, visibleTabs } from './admin-tabs'
import { NavGroup } from './NavGroup'
import { useOpenTab } from './use-open-tab'

/** The console, or in its place one of the pages below it. The open tab is kept while such a page is shown. */
export function AdminConsole() {
  const { isAdmin } = useAuth()
  const [openTab, setOpenTab] = useOpenTab()
  if (useChildMatches().length > 0) return <Outlet />
  return (
    <>
      <ConsoleHeader />
      <Tabs value={openTab} onValueChange={setOpenTab} className="mt-4">
        {visibleGroups(isAdmin).map((group) => (
          <NavGroup key={group.label} group={group} />
        ))}
        {visibleTabs(isAdmin).map((tab) => (
          <TabPanel key={tab.id} value={tab.id}>
            <Suspense fallback={<Skeleton className="h-40" />}>{tab.content}</Suspense>
          </TabPanel>
        ))}
      </Tabs>
    </>
  )
}

function ConsoleHeader() {
  const { isAdmin, isSuperAdmin } = useAuth()
  const { data: stats } = useQuery(adminStatsQuery())
  return (
    <header className="flex items-center gap-2.5">
      <ShieldIcon aria-hidden className="size-6 text-gold" />
      <h1>{isSuperAdmin ? 'Super Admin' : isAdmin ? 'Admin' : 'Moderator'}</h1>
      {stats && stats.pending > 0 && <Badge tone="gold">{stats.pending} pending</Badge>}
    </header>
  )
}
