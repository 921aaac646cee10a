import { CheckIcon, XIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { cn } from '@/lib/base/cn'

export type InnerTab = { value: string; label: ReactNode; content: ReactNode }

/** The tools of one panel. Only the open one is mounted, so each reloads its data when it is opened. */
export function InnerTabs({ label, tabs, first }: { label: string; tabs: InnerTab[]; first: string }) {
  return (
    <Tabs defaultValue={first}>
      <TabList aria-label={label} className="flex-wrap gap-0">
        {tabs.map((tab) => (
          <Tab key={tab.value} value={tab.value} className="px-2.5 text-sm">
            {tab.label}
          </Tab>
        ))}
      </TabList>
      {tabs.map(({ value, content }) => (
        <TabPanel key={value} value={value}>
          <div className="grid grid-cols-1 gap-3">{content}</div>
        </TabPanel>
      ))}
    </Tabs>
  )
}

export function Verdict({ ok, children }: { ok: boolean; children: ReactNode }) {
  const Icon = ok ? CheckIcon : XIcon
  return (
    <span className={cn('inline-flex items-center gap-1 font-semibold', ok ? 'text-good' : 'text-bad')}>
      <Icon aria-hidden className="size-4 shrink-0" />
      {children}
    </span>
  )
}

export function ButtonRow({ children }: { children: ReactNode }) {
  return <div className="flex items-center gap-2 max-md:flex-wrap">{children}</div>
}

/** A text that is cut to its column's width; the tooltip contains all of it. */
export function OneLine({ text, className }: { text: string; className?: string }) {
  return (
    <span title={text} className={cn('block max-w-36 truncate', className)}>
      {text}
    </span>
  )
}
