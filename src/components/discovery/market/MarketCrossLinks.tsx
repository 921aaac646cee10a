import { LayersIcon, PackageIcon, TrendingUpIcon } from 'lucide-react'
import {
  type EcosystemCrossLink,
  EcosystemCrossLinks,
} from '@/components/catalogue/ecosystem/EcosystemCrossLinks'
import { listingsSearch } from '@/lib/catalogue/card-database/card-identity'
import type { MarketSearch } from '@/lib/discovery/market/market-queries'
import { findCardLinks } from '@/lib/listings/page/card-links'

type MarketCrossLinksProps = { game: string; name: string; search: MarketSearch }

export function MarketCrossLinks({ game, name, search }: MarketCrossLinksProps) {
  const { set, num } = search
  const card = findCardLinks({ game, title: name, set_name: set ?? null, card_number: num ?? null })?.card
  const items: EcosystemCrossLink[] = [
    {
      label: 'View Listings',
      icon: PackageIcon,
      to: '/browse',
      search: listingsSearch(game, search.card, name),
    },
    ...(card ? [{ label: 'View Card', icon: TrendingUpIcon, to: '/card/$game/$slug', params: card }] : []),
    {
      label: 'View Decks',
      icon: LayersIcon,
      to: '/meta',
      search: { game, card: set && num ? `${set}-${num}` : name },
    },
  ]
  return <EcosystemCrossLinks items={items} className="mt-1" />
}
