import { useSearch } from '@tanstack/react-router'
import type { ComponentType } from 'react'
import { Section } from '@/components/ui/section'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'

type ProfileTab = {
  /** As links name it in `?tab=`. */
  value: string
  label: string
  Panel: ComponentType<{ userId: string }>
}

type ProfileTabsProps = {
  title: string
  userId: string
  tabs: ProfileTab[]
  /** False while what loads above the group may still push it down. */
  isInPlace?: boolean
}

/** A group of tabs. It opens on the tab that the address names when it has it, else on its first. */
export function ProfileTabs({ title, userId, tabs, isInPlace = true }: ProfileTabsProps) {
  const { tab: wanted } = useSearch({ from: '/profile' })
  const opened = (tabs.find((tab) => tab.value === wanted) ?? tabs[0])?.value
  return (
    <Section title={title}>
      {/* A notification may name another tab while this page is open. */}
      <Tabs key={opened} defaultValue={opened}>
        <TabList aria-label={title}>
          {tabs.map(({ value, label }) => (
            <Tab
              key={value}
              value={value}
              className="scroll-mt-8"
              ref={value === wanted && isInPlace ? bringIntoSight : undefined}
            >
              {label}
            </Tab>
          ))}
        </TabList>
        {tabs.map(({ value, Panel }) => (
          <TabPanel key={value} value={value}>
            <Panel userId={userId} />
          </TabPanel>
        ))}
      </Tabs>
    </Section>
  )
}

/** The tab of a link may lie below all the member's listings, and beyond the edge of a phone. */
function bringIntoSight(tab: HTMLElement | null) {
  if (!tab) return
  // After the router has put the page to its top.
  const frame = requestAnimationFrame(() => tab.scrollIntoView({ block: 'start', inline: 'center' }))
  return () => cancelAnimationFrame(frame)
}
