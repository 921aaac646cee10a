import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Link, Outlet, useChildMatches, useSearch } from '@tanstack/react-router'
import { CrownIcon, ShieldIcon } from 'lucide-react'
import { Suspense, useRef, useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Skeleton } from '@/components/ui/skeleton'
import { TabPanel, Tabs } from '@/components/ui/tabs'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { adminStatsQuery, refreshWaitingWork } from '@/lib/staff/console/console-queries'
import { canSeeTab, visibleGroups, visibleTabs } from './admin-tabs'
import { ModerationQueue } from './ModerationQueue'
import { NavGroup } from './NavGroup'
import { NO_SALES_FILTER, SalesFilterContext } from './SalesTab'
import { useOpenTab } from './use-open-tab'

/** The console, or one of its child pages. The open tab is remembered while a child page is shown. */
export function AdminConsole() {
  const { isAdmin } = useAuth()
  const queryClient = useQueryClient()
  const isChildShown = useChildMatches().length > 0
  const stats = useQuery({ ...adminStatsQuery(), enabled: !isChildShown })
  // The notification about a dispute leads to the disputed sales.
  const { view } = useSearch({ from: '/admin' })
  const [openTab, setOpenTab] = useOpenTab(() => (view ? jumpToSales(view) : showNewestWork()))
  const [salesFilter, setSalesFilter] = useState(NO_SALES_FILTER)
  const contentTop = useRef<HTMLDivElement>(null)

  // Scrolls to the content that was opened: on a phone, the queue and the tabs fill the screen above it.
  function revealContent() {
    const top = contentTop.current
    if (top && top.getBoundingClientRect().top > 0) top.scrollIntoView({ block: 'nearest' })
  }

  function showNewestWork() {
    refreshWaitingWork(queryClient)
    revealContent()
  }

  function jumpToTab(tab: string) {
    if (!canSeeTab(tab, isAdmin)) return
    setOpenTab(tab)
    showNewestWork()
  }

  function jumpToSales(view: string) {
    setSalesFilter(({ jumps }) => ({ view, jumps: jumps + 1 }))
    jumpToTab('sales')
  }

  if (isChildShown) return <Outlet />
  return (
    <>
      <ConsoleHeader pending={stats.isSuccess ? stats.data.pending : 0} />
      <ModerationQueue stats={stats} onJumpTab={jumpToTab} onJumpToSales={jumpToSales} />
      {/* Manual, since moving through a group with the arrow keys would otherwise open its tabs. */}
      <Tabs value={openTab} onValueChange={setOpenTab} activationMode="manual" className="mt-5">
        {visibleGroups(isAdmin).map((group) => (
          <NavGroup key={group.label} group={group} openTab={openTab} onTabClick={revealContent} />
        ))}
        <div className="relative mt-4 min-h-[40dvh] border-line border-t">
          <div ref={contentTop} className="pointer-events-none absolute top-0 h-[40dvh] w-px" />
          <SalesFilterContext value={salesFilter}>
            {visibleTabs(isAdmin).map((tab) => (
              <TabPanel key={tab.id} value={tab.id}>
                <Suspense fallback={<Skeleton className="h-40 rounded-md" />}>{tab.content}</Suspense>
              </TabPanel>
            ))}
          </SalesFilterContext>
        </div>
      </Tabs>
    </>
  )
}

function ConsoleHeader({ pending }: { pending: number }) {
  const { isAdmin, isSuperAdmin } = useAuth()
  return (
    <header className="flex flex-wrap items-center gap-2.5">
      <ShieldIcon aria-hidden className="size-6 text-gold" />
      <h1>{isSuperAdmin ? 'Super Admin' : isAdmin ? 'Admin' : 'Moderator'}</h1>
      {pending > 0 && <Badge tone="gold">{pending} pending</Badge>}
      {isSuperAdmin && (
        <Button size="sm" variant="ghost" asChild className="max-sm:w-full sm:ml-auto">
          <Link to="/admin/staff">
            <CrownIcon aria-hidden />
            Staff Management
          </Link>
        </Button>
      )}
    </header>
  )
}
