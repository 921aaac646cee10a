import type { ReactNode } from 'react'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'

export type ConsoleTab = {
  label: string
  content: ReactNode
  /**
   * Mounts the tab anew each time it opens. Others stay mounted while hidden: they keep their input, and
   * don't repeat requests that cost credits.
   */
  startsAfresh?: boolean
}

export function ConsoleTabs({ tabs }: { tabs: ConsoleTab[] }) {
  return (
    <Tabs defaultValue="0">
      <TabList aria-label="Console" className="gap-0 md:flex-wrap">
        {tabs.map(({ label }, place) => (
          <Tab key={label} value={String(place)} className="px-2 max-md:text-sm">
            {label}
          </Tab>
        ))}
      </TabList>
      {tabs.map(({ label, content, startsAfresh }, place) => (
        <TabPanel
          key={label}
          value={String(place)}
          forceMount={startsAfresh ? undefined : true}
          className="data-[state=inactive]:hidden"
        >
          {content}
        </TabPanel>
      ))}
    </Tabs>
  )
}
