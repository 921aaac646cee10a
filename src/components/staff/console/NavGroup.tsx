import { Link } from '@tanstack/react-router'
import { ChevronRightIcon } from 'lucide-react'
import { Tab, TabList } from '@/components/ui/tabs'
import type { TabGroup } from './admin-tabs'

/** Tabs and pages that belong together, under their name. */
export function NavGroup({ group: { label, tabs, links = [] } }: { group: TabGroup }) {
  if (tabs.length + links.length === 0) return null
  return (
    <div className="not-first:mt-4">
      <p className="text-2xs text-ink-faint uppercase tracking-widest">{label}</p>
      {tabs.length > 0 && (
        <TabList aria-label={label}>
          {tabs.map((tab) => (
            <Tab key={tab.id} value={tab.id}>
              {tab.label}
            </Tab>
          ))}
        </TabList>
      )}
      {links.length > 0 && (
        <nav aria-label={label} className="no-scrollbar flex gap-1 overflow-x-auto border-line border-b">
          {links.map((link) => (
            <Link
              key={link.label}
              to={link.to}
              className="inline-flex h-11 shrink-0 items-center gap-0.5 rounded-t-sm pr-2 pl-3 font-semibold text-ink-soft text-md outline-offset-[-2px] hover:text-ink"
            >
              {link.label}
              <ChevronRightIcon aria-hidden className="size-4" />
            </Link>
          ))}
        </nav>
      )}
    </div>
  )
}
