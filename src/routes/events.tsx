/*
 * Renders `EventsPage` with a fixed head. The Open Graph description is a separate, shorter text
 * than the page description, so a change to the kinds of event has to be made in both.
 */
import { createFileRoute } from '@tanstack/react-router'
import { EventsPage } from '@/components/community/events/EventsPage'

export const Route = createFileRoute('/events')({
  head: () => ({
    meta: [
      { title: 'Community Events — Holvane' },
      {
        name: 'description',
        content:
          'Tournaments, trade nights, card shows, and live breaks across the Philippine TCG community.',
      },
      { property: 'og:title', content: 'Community Events — Holvane' },
      {
        property: 'og:description',
        content: 'Find local TCG tournaments, trade nights, and live breaks near you.',
      },
    ],
  }),
  component: EventsPage,
})
