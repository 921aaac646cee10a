import { Link } from '@tanstack/react-router'
import { ChevronRightIcon } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { Tab, TabList } from '@/components/ui/tabs'
import { cn } from '@/lib/base/cn'
import type { TabGroup } from './admin-tabs'

/** A larger group scrolls sideways on a phone, where it would otherwise push all content off the screen. */
const MOST_TO_WRAP = 6

const rowClass = (entries: number) =>
  cn(
    'no-scrollbar flex flex-wrap gap-1.5 overflow-visible border-b-0 py-1.25 gap-y-2',
    entries > MOST_TO_WRAP && 'max-sm:-mx-4 max-sm:flex-nowrap max-sm:overflow-x-auto max-sm:px-4',
  )

const entryClass =
  'touch-target inline-flex h-9 shrink-0 items-center rounded-full border border-line border-b px-3 font-medium text-ink-soft text-sm outline-offset-2 hover:border-ink-faint hover:text-ink'

type NavGroupProps = { group: TabGroup; openTab: string; onTabClick: () => void }

/** A group of tabs and pages, under its name. */
export function NavGroup({ group, openTab, onTabClick }: NavGroupProps) {
  const { label, tabs, links = [] } = group
  const row = rowClass(tabs.length + links.length)
  const list = useRef<HTMLDivElement>(null)

  // Scrolls to the open tab: a link may open one far along the row. Only the row moves, not the page.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs whenever another tab is opened
  useEffect(() => {
    const open = list.current?.querySelector('[data-state=active]')?.getBoundingClientRect()
    if (!open || (open.left < window.innerWidth && open.right > 0)) return
    list.current?.scrollBy({ left: open.left - (window.innerWidth - open.width) / 2 })
  }, [openTab])

  return (
    <div className="not-first:mt-2">
      <p className="text-2xs text-ink-faint uppercase tracking-widest">{label}</p>
      <TabList ref={list} aria-label={label} className={row}>
        {tabs.map((tab) => (
          <Tab
            key={tab.id}
            value={tab.id}
            onClick={onTabClick}
            className={cn(
              entryClass,
              'data-[state=active]:border-gold/55 data-[state=active]:bg-gold/16 data-[state=active]:text-gold-light',
            )}
          >
            {tab.label}
          </Tab>
        ))}
      </TabList>
      {links.length > 0 && (
        <nav aria-label={label} className={row}>
          {links.map((link) => (
            <Link key={link.label} to={link.to} className={cn(entryClass, 'gap-0.5 pr-2')}>
              {link.label}
              <ChevronRightIcon aria-hidden className="size-4" />
            </Link>
          ))}
        </nav>
      )}
    </div>
  )
}
