import { useQuery } from '@tanstack/react-query'
import { Outlet, useChildMatches } from '@tanstack/react-router'
import { ShieldIcon } from 'lucide-react'
import { Badge } from '@/components/ui/badge'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { adminStatsQuery } from '@/lib/staff/moderation/moderation-queries'
import { ADMIN_TABS, TAB_GROUPS } from './admin-tabs'
import { NavGroup } from './NavGroup'
import { useOpenTab } from './use-open-tab'

/** The console, or in its place one of the pages below it. The open tab is kept while such a page is shown. */
export function AdminConsole() {
  const [openTab, setOpenTab] = useOpenTab()
  if (useChildMatches().length > 0) return <Outlet />
  return (
    <>
      <ConsoleHeader />
      <Tabs value={openTab} onValueChange={setOpenTab} className="mt-4">
        {TAB_GROUPS.map(({ label, tabs }) => (
          <NavGroup key={label} label={label}>
            <TabList aria-label={label}>
              {tabs.map((tab) => (
                <Tab key={tab.id} value={tab.id}>
                  {tab.label}
                </Tab>
              ))}
            </TabList>
          </NavGroup>
        ))}
        {ADMIN_TABS.map((tab) => (
          <TabPanel key={tab.id} value={tab.id}>
            {tab.content}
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
