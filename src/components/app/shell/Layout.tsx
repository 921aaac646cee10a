import { Outlet } from '@tanstack/react-router'
import { DeferredParts } from './DeferredParts'
import { Footer } from './Footer'
import { Header } from './Header'
import { OfflineNotice } from './OfflineNotice'
import { TabBar } from './TabBar'
import { ToasterHost } from './ToasterHost'

/**
 * The frame around every page: one column, with the tabs where a thumb reaches them. The consoles' wide tables have
 * the whole window.
 */
export function Layout() {
  return (
    <div className="flex min-h-dvh flex-col">
      <Header />
      <OfflineNotice />
      <main className="mx-auto w-full max-w-3xl flex-1 has-[>[data-fills-width]]:max-w-480 px-4 pt-4 pb-8">
        <Outlet />
      </main>
      <Footer />
      <TabBar />
      <DeferredParts />
      <ToasterHost />
    </div>
  )
}
