import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Select } from '@/components/ui/select'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { useUrlSearch } from '@/lib/catalogue/card-database/use-url-search'
import { BackRow, BackToGames } from './BackRow'
import { FactBadges } from './facts'
import { PriceNote } from './PriceNote'

type HubFrameProps = {
  title: string
  icon: LucideIcon
  badges: readonly string[]
  intro: ReactNode
  /** Shown at the other end of the line with the back link. */
  link?: ReactNode
  children: ReactNode
}

/** The layout of a game's start page in the card database. */
export function HubFrame({ title, icon: Icon, badges, intro, link, children }: HubFrameProps) {
  return (
    <>
      <BackRow>
        <BackToGames />
        {link}
      </BackRow>
      <header className="mb-4 grid gap-2.5">
        <h1 className="flex gap-2.5">
          <Icon aria-hidden className="mt-0.5 size-6 shrink-0 text-gold" />
          {title}
        </h1>
        <FactBadges facts={badges} />
        <PriceNote>{intro}</PriceNote>
      </header>
      {children}
    </>
  )
}

/** The tabs "Sets" and "Search Cards". Only the open one is mounted, so only that fetches data. */
export function HubTabs({ sets, search }: { sets: ReactNode; search: ReactNode }) {
  const { address, change } = useUrlSearch()
  return (
    <Tabs
      value={address.tab ?? 'sets'}
      onValueChange={(tab) => change({ tab: tab === 'sets' ? undefined : tab })}
    >
      <TabList aria-label="What to look for">
        <Tab value="sets">Sets</Tab>
        <Tab value="search">Search Cards</Tab>
      </TabList>
      <TabPanel value="sets" tabIndex={-1}>
        {sets}
      </TabPanel>
      <TabPanel value="search" tabIndex={-1}>
        {search}
      </TabPanel>
    </Tabs>
  )
}

/** Contains the search box, and other controls that filter the list below. */
export function HubControls({ children }: { children: ReactNode }) {
  return (
    <search className="mb-4 grid gap-2.5 sm:auto-cols-max sm:grid-flow-col sm:grid-cols-1">{children}</search>
  )
}

/** Selects the order of the sets. The first of `sorts` is the default, and isn't in the URL. */
export function SetSortSelect({ sorts }: { sorts: Record<string, { label: string }> }) {
  const { address, change } = useUrlSearch()
  return (
    <Select
      aria-label="Sort sets"
      value={address.listSort ?? ''}
      onChange={(event) => change({ listSort: event.target.value || undefined })}
    >
      {Object.entries(sorts).map(([key, { label }], place) => (
        <option key={key} value={place === 0 ? '' : key}>
          {label}
        </option>
      ))}
    </Select>
  )
}
