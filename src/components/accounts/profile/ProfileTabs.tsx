import { useSearch } from '@tanstack/react-router'
import type { ComponentType } from 'react'
import { Section } from '@/components/ui/section'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'

type ProfileTab = {
  /** The tab's name in the URL's `?tab=`. */
  value: string
  label: string
  Panel: ComponentType<{ userId: string }>
}

type ProfileTabsProps = {
  title: string
  userId: string
  tabs: ProfileTab[]
  /** `false` while content that loads above the group may still push it down. */
  isInPlace?: boolean
}

/** A group of tabs. It starts with the tab in the URL if it has that, otherwise with its first. */
export function ProfileTabs({ title, userId, tabs, isInPlace = true }: ProfileTabsProps) {
  const { tab: wanted } = useSearch({ from: '/profile' })
  const opened = (tabs.find((tab) => tab.value === wanted) ?? tabs[0])?.value
  return (
    <Section title={title}>
      {/* The key opens the tab of a notification that is clicked while this page is open. */}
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

/** Scrolls to the tab in the URL: it may be below all the member's listings, and outside a phone's screen. */
function bringIntoSight(tab: HTMLElement | null) {
  if (!tab) return
  // Runs after the router has scrolled to the top.
  const frame = requestAnimationFrame(() => tab.scrollIntoView({ block: 'start', inline: 'center' }))
  return () => cancelAnimationFrame(frame)
}
