/*
 * Connects `/tools/deck-builder` to the One Piece deck builder page with fixed head tags. No deck
 * is loaded or read from the search by the route itself.
 */
import { createFileRoute } from '@tanstack/react-router'
import { DeckBuilderPage } from '@/components/decks/builder/DeckBuilderPage'

export const Route = createFileRoute('/tools/deck-builder')({
  head: () => ({
    meta: [
      { title: 'Deck Builder — Trader Tools — Holvane' },
      {
        name: 'description',
        content:
          'Build, validate, save, and test One Piece TCG decks. Connects directly to the Hand Simulator and DOZAD Playtest Board.',
      },
    ],
  }),
  component: DeckBuilderPage,
})
