/*
 * Connects `/tools/decks/$deckId` to the profile page of one deck. The route does not load the
 * deck, so the title is the same for each id.
 */
import { createFileRoute } from '@tanstack/react-router'
import { DeckProfilePage } from '@/components/decks/profile/DeckProfilePage'

export const Route = createFileRoute('/tools/decks/$deckId')({
  head: () => ({
    meta: [
      { title: 'Deck Profile — Trader Tools — Holvane' },
      {
        name: 'description',
        content:
          'Your One Piece deck workspace: overview, deck list, stats, matchup and version notes, and quick testing shortcuts.',
      },
    ],
  }),
  component: DeckProfilePage,
})
