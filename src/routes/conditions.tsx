/*
 * Renders `ConditionsPage`, the guide to card condition grades. The head is fixed text and the
 * route has no loader, so it waits for no data.
 */
import { createFileRoute } from '@tanstack/react-router'
import { ConditionsPage } from '@/components/collector/pregrade/ConditionsPage'

export const Route = createFileRoute('/conditions')({
  head: () => ({
    meta: [
      { title: 'TCG Card Condition Guide · Holvane' },
      {
        name: 'description',
        content:
          'Understand Mint, Near Mint, Lightly Played, Moderately Played, Heavily Played, and Damaged grades for trading cards.',
      },
    ],
  }),
  component: ConditionsPage,
})
