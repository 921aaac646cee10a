import { useQuery } from '@tanstack/react-query'
import { getRouteApi, Link } from '@tanstack/react-router'
import { ShieldCheckIcon } from 'lucide-react'
import { Button } from '@/components/ui/button'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { countStock } from '@/lib/catalogue/card-hub/market-figures'
import {
  type HubPokemon,
  pokemonCardQuery,
  pokemonMarketQueries,
  pokemonSetQuery,
} from '@/lib/catalogue/card-hub/pokemon-hub-queries'
import { textsOf } from '@/lib/catalogue/card-hub/printed-facts'
import { useMarket } from '@/lib/catalogue/card-hub/use-market'
import { formatPokemonDisplayName } from '@/lib/catalogue/pokemon/pokemon-display'
import { CardDetails } from './CardDetails'
import { HubHeader } from './HubHeader'
import { CountedSection, HubAuctions, HubLfPosts, HubListings } from './HubSections'
import { MarketPulse } from './MarketPulse'
import { RecentSales } from './SaleLists'

const route = getRouteApi('/pokemon/card/$cardId')

export function PokemonCardHubPage() {
  const { cardId } = route.useParams()
  const { data: card, isError, refetch } = useQuery(pokemonCardQuery(cardId))
  const { data: set } = useQuery(pokemonSetQuery(card?.set_id))

  if (card === undefined) return isError ? <QueryError onRetry={refetch} /> : <HubLoading />
  if (card === null) return <CardNotFound id={cardId} />
  return <PokemonHub card={card} setName={card.set_name || set?.name || card.set_id} />
}

function PokemonHub({ card, setName }: { card: HubPokemon; setName: string }) {
  const market = useMarket(pokemonMarketQueries(card))
  const { listings, auctions, lfPosts, sales } = market
  const stock = listings.data && countStock(listings.data)
  const isJapanese = card.language === 'jp'
  return (
    <>
      <HubHeader
        backLabel="Marketplace"
        name={card.name}
        image={card.holvane_image_url || card.image_large_url || card.image_small_url}
        badges={['Pokémon · Card Hub', isJapanese ? 'JP' : 'EN']}
        eyebrow={setName || 'Pokémon TCG'}
        heading={formatPokemonDisplayName(card)}
        subheading={isJapanese ? card.search_aliases.slice(1).join(' · ') : undefined}
        facts={[
          card.card_id.toUpperCase(),
          card.number && `#${card.number}`,
          card.rarity,
          card.regulation_mark && `Reg ${card.regulation_mark}`,
          card.supertype,
          ...textsOf(card.types),
          card.hp !== null && `HP ${card.hp}`,
        ]}
        counts={[
          { label: stock ? `Listings · ${stock.copies} copies` : 'Listings', value: listings.data?.length },
          { label: 'Auctions', value: auctions.data?.length },
          { label: 'LF', value: lfPosts.data?.length },
          { label: 'Sold', value: sales.data?.length },
          { label: 'Views', value: stock?.views },
        ]}
        note={card.artist && `Illus. ${card.artist}`}
      />
      <MarketPulse {...market} />
      <CardDetails card={card} />
      <HubListings
        query={listings}
        emptyText="No active listings for this card."
        action={
          <Link to="/browse" search={{ game: 'pokemon', q: card.card_id }}>
            View all
          </Link>
        }
      />
      <HubAuctions query={auctions} />
      <HubLfPosts query={lfPosts} />
      <CountedSection
        icon={ShieldCheckIcon}
        title="Recently Sold"
        query={sales}
        emptyText="No verified sales yet."
      >
        {(rows) => <RecentSales sales={rows.slice(0, 10)} />}
      </CountedSection>
    </>
  )
}

function HubLoading() {
  return (
    <div role="status" aria-label="Loading card" className="mt-10 grid gap-3">
      <Skeleton className="h-53 sm:h-67" />
      <Skeleton className="h-72" />
    </div>
  )
}

function CardNotFound({ id }: { id: string }) {
  return (
    <EmptyState
      title="Card not found"
      action={
        <Button variant="main" asChild>
          <Link to="/browse">Back to Marketplace</Link>
        </Button>
      }
    >
      We couldn't find a Pokémon card with ID <code className="wrap-anywhere font-mono">{id}</code> in
      Holvane.
    </EmptyState>
  )
}
