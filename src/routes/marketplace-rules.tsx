/*
 * Renders `MarketplaceRulesPage`, the rules for buyers and sellers, with a fixed head and no
 * loader for the route to wait on.
 */
import { createFileRoute } from '@tanstack/react-router'
import { MarketplaceRulesPage } from '@/components/app/text-pages/MarketplaceRulesPage'

export const Route = createFileRoute('/marketplace-rules')({
  head: () => ({
    meta: [
      { title: 'Marketplace Rules · Holvane' },
      { name: 'description', content: 'Community rules every Holvane buyer and seller must follow.' },
    ],
  }),
  component: MarketplaceRulesPage,
})
