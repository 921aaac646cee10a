/*
 * Renders `MetaPage`, the competitive hub, with a fixed head and no route loader.
 */
import { createFileRoute } from '@tanstack/react-router'
import { MetaPage } from '@/components/catalogue/ecosystem/meta/MetaPage'

/**
 * Shared by the page title and `og:title`, so the two can't drift apart. The two descriptions are
 * separate texts and have to be edited one by one.
 */
const title = 'Meta — Holvane Competitive Hub'

export const Route = createFileRoute('/meta')({
  head: () => ({
    meta: [
      { title },
      {
        name: 'description',
        content:
          'Trending decks, most-used cards, and benchmark signals derived from real public decks in the Holvane ecosystem.',
      },
      { property: 'og:title', content: title },
      {
        property: 'og:description',
        content: 'Real competitive intelligence from public Holvane decks and the official card database.',
      },
    ],
  }),
  component: MetaPage,
})
