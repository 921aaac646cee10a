/*
 * Lists the push categories with a switch for each. The card holds no state: it asks the switches
 * object whether a category is on and tells it to toggle, with the category's key as the only link
 * between the two.
 */
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import { Switch } from '@/components/ui/switch'
import type { NotificationCategory } from '@/lib/notifications/notification-kinds'
import type { CategorySwitches } from '@/lib/notifications/settings/use-category-switches'

/**
 * The order here is the order on the page. The type checks that each key is a known category, but
 * not that every category is listed, so a new one has to be added by hand.
 */
const CATEGORIES: { key: NotificationCategory; label: string; description: string }[] = [
  { key: 'messages', label: 'Messages', description: 'New chat messages from buyers and sellers.' },
  { key: 'auctions', label: 'Auctions', description: 'Outbids, ending soon, and auction wins.' },
  { key: 'lf', label: 'LF alerts', description: 'Replies and matches on your LF posts.' },
  {
    key: 'marketplace',
    label: 'Marketplace updates',
    description: 'Offers, listing approvals, sale confirmations.',
  },
  { key: 'reviews', label: 'Reviews', description: 'When someone leaves you a review.' },
  { key: 'promotions', label: 'Promotions', description: 'Featured drops, events, app news.' },
]

export function CategoryCard({ switches }: { switches: CategorySwitches }) {
  // A failed load adds the error with its retry button above the switches, which stay on the page.
  return (
    <>
      {switches.hasFailed && (
        <QueryError compact message="Unable to load your preferences." onRetry={switches.retry} />
      )}
      <Panel role="group" aria-label="Push categories" className="divide-y divide-line/70 py-1">
        {CATEGORIES.map(({ key, label, description }) => (
          <Switch
            key={key}
            label={label}
            aria-label={label}
            description={description}
            className="py-3"
            checked={switches.isOn(key)}
            onChange={() => switches.toggle(key)}
          />
        ))}
      </Panel>
    </>
  )
}
