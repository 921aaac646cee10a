import { createFileRoute } from '@tanstack/react-router'
import { LorcanaDbPage } from '@/components/catalogue/lorcana/LorcanaDbPage'
import { catalogueHead } from '@/lib/catalogue/card-database/catalogue-head'

export const Route = createFileRoute('/lorcana-db/')({
  head: () =>
    catalogueHead({
      title: 'Disney Lorcana — Card Database | Holvane',
      description: 'Browse Disney Lorcana sets and cards with PHP-converted external market references.',
      canonical: '/lorcana-db',
    }),
  component: LorcanaDbPage,
})
