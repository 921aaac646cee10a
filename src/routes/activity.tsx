import { createFileRoute } from '@tanstack/react-router'
import { ActivityPage } from '@/components/discovery/activity/ActivityPage'

export const Route = createFileRoute('/activity')({
  head: () => ({
    meta: [
      { title: 'Live Market Activity — Holvane' },
      {
        name: 'description',
        content:
          'Real-time marketplace activity: new listings, sales, bids, auctions ending, and LF requests.',
      },
      { property: 'og:title', content: 'Live Market Activity — Holvane' },
      {
        property: 'og:description',
        content: 'Track every move on the Philippine TCG marketplace in real time.',
      },
    ],
  }),
  component: ActivityPage,
})
