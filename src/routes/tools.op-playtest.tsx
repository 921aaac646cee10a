/*
 * Connects `/tools/op-playtest` to the solo playtest board for One Piece decks, with fixed head
 * tags and no loader or search values of its own.
 */
import { createFileRoute } from '@tanstack/react-router'
import { PlaytestPage } from '@/components/simulator/playtest/PlaytestPage'

export const Route = createFileRoute('/tools/op-playtest')({
  head: () => ({
    meta: [
      { title: 'DOZAD Solo Playtest Board — Trader Tools — Holvane' },
      {
        name: 'description',
        content:
          'Premium One Piece TCG solo practice board. Test openings, mulligan, DON!! sequencing, and turn flow.',
      },
    ],
  }),
  component: PlaytestPage,
})
