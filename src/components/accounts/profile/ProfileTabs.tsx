import { useSearch } from '@tanstack/react-router'
import type { ComponentType } from 'react'
import { Section } from '@/components/ui/section'
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'

type ProfileTab = {
  /** The tab's value in the URL parameter `tab`. */
  value: string
  label: string
  Panel: ComponentType<{ userId: string }>
}

type ProfileTabsProps = {
  title: string
  userId: string
  tabs: ProfileTab[]
  /** `false` while content above is still loading and may push the tabs down. */
  isInPlace?: boolean
}

/** A group of tabs. Opens the tab from the URL if the group contains it, otherwise the first tab. */
export function ProfileTabs({ title, userId, tabs, isInPlace = true }: ProfileTabsProps) {
  const { tab: wanted } = useSearch({ from: '/profile' })
  const opened = (tabs.find((tab) => tab.value === wanted) ?? tabs[0])?.value
  return (
    <Section title={title}>
      {/* The key switches the tab when the URL changes, for example after a click on a notification. */}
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

/**
 * Scrolls to the tab from the URL: it may be below a long list of listings, or beyond the edge of a phone's
 * screen.
 */
function bringIntoSight(tab: HTMLElement | null) {
  if (!tab) return
  // Runs after the router has scrolled to the top.
  const frame = requestAnimationFrame(() => tab.scrollIntoView({ block: 'start', inline: 'center' }))
  return () => cancelAnimationFrame(frame)
}
