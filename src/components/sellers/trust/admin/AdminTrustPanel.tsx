/*
 * Lays out the staff's trust signals as tabs, with reviews open at first. One array drives both
 * the tab list and the panels, so a tab and its panel pair up through a shared id.
 */
import { Tab, TabList, TabPanel, Tabs } from '@/components/ui/tabs'
import { RepeatReports } from './RepeatReports'
import { ReviewsModeration } from './ReviewsModeration'
import { Disputes, TrustAbuse } from './SaleSignals'
import { SuspiciousSellers } from './SuspiciousSellers'

/**
 * The elements are created once, when the module loads, so they take no props from the panel.
 * `defaultValue` below has to name one of these ids.
 */
const SECTIONS = [
  { id: 'reviews', label: 'Reviews', content: <ReviewsModeration /> },
  { id: 'suspicious', label: 'Suspicious sellers', content: <SuspiciousSellers /> },
  { id: 'repeat', label: 'Repeat reports', content: <RepeatReports /> },
  { id: 'disputes', label: 'Disputes', content: <Disputes /> },
  { id: 'abuse', label: 'Trust abuse', content: <TrustAbuse /> },
]

export function AdminTrustPanel() {
  return (
    <Tabs defaultValue="reviews" className="-mt-3">
      <TabList aria-label="Trust signals" className="flex-wrap gap-y-0">
        {SECTIONS.map(({ id, label }) => (
          <Tab key={id} value={id}>
            {label}
          </Tab>
        ))}
      </TabList>
      {SECTIONS.map(({ id, content }) => (
        <TabPanel key={id} value={id}>
          {content}
        </TabPanel>
      ))}
    </Tabs>
  )
}
