import { createFileRoute } from '@tanstack/react-router'
import { OnePieceDbPage } from '@/components/catalogue/one-piece/OnePieceDbPage'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'

export const Route = createFileRoute('/one-piece-db/')({
  head: () =>
    catalogueHead({
      title: 'One Piece Card Database | Holvane',
      description:
        'Browse One Piece sets, search cards, and view external market reference prices on Holvane.',
      share: {
        description: 'Browse One Piece sets and search cards. External market reference prices included.',
      },
      canonical: '/one-piece-db',
    }),
  component: OnePieceDbPage,
})
