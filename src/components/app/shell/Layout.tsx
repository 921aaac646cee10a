import { Outlet } from '@tanstack/react-router'
import { usePageKey } from '@/lib/accounts/auth/auth-context'
import { DeferredParts } from './DeferredParts'
import { Footer } from './Footer'
import { Header } from './Header'
import { OfflineNotice } from './OfflineNotice'
import { TabBar } from './TabBar'
import { ToasterHost } from './ToasterHost'

/**
 * The frame around every page: one column, with the tab bar within reach of a thumb. Staff pages may be
 * wider, since they contain wide tables.
 */
export function Layout() {
  return (
    <div className="flex min-h-dvh flex-col">
      <Header />
      <OfflineNotice />
      {/* At least as high as the screen, so that nobody sees the footer move when a list loads. */}
      <main className="mx-auto min-h-[calc(100lvh-3.5rem)] has-data-fills-screen:min-h-0 w-full max-w-3xl flex-1 has-[>[data-fills-width]]:max-w-480 px-4 has-[>[data-fills-width]]:px-[max(1rem,env(safe-area-inset-left))] pt-4 pb-8">
        <Page />
      </main>
      <Footer />
      <TabBar />
      <DeferredParts />
      <ToasterHost />
    </div>
  )
}

const Page = () => <Outlet key={usePageKey()} />
