/*
 * Connects `/tools/test-hand` to the opening hand simulator with fixed head tags. The route
 * declares no search values or loader, so it passes no deck to the page.
 */
import { createFileRoute } from '@tanstack/react-router'
import { TestHandPage } from '@/components/decks/hand-test/TestHandPage'

export const Route = createFileRoute('/tools/test-hand')({
  head: () => ({
    meta: [
      { title: 'Deck Test Hand Simulator — Trader Tools — Holvane' },
      {
        name: 'description',
        content:
          'Test opening hands with smart per-TCG heuristics. Mulligans, auto-test mode, hand verdicts — built for serious players.',
      },
    ],
  }),
  component: TestHandPage,
})
