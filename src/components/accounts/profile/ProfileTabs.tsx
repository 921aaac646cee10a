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

/** A group of tabs. It opens on the tab that the address names when it has it, else on its first. */
export function ProfileTabs({ title, userId, tabs }: { title: string; userId: string; tabs: ProfileTab[] }) {
  const { tab: wanted } = useSearch({ from: '/profile' })
  const opened = (tabs.find((tab) => tab.value === wanted) ?? tabs[0])?.value
  return (
    <Section title={title}>
      <Tabs defaultValue={opened}>
        <TabList aria-label={title}>
          {tabs.map(({ value, label }) => (
            <Tab key={value} value={value}>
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
