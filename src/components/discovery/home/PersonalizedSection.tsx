/*
 * Builds the "For you" group out of strips of listings. The interest profile decides which games
 * get a trending strip, while the strips for followed sellers and watched cards depend on the
 * user's id. Each strip runs its own query and passes items and loading state to HRow.
 */
import { useQuery } from '@tanstack/react-query'
import { BellIcon, FlameIcon, SparklesIcon, UsersIcon } from 'lucide-react'
import { StripGroup } from '@/components/discovery/related/StripGroup'
import { GAMES } from '@/data/marketplace'
import {
  followedSellersQuery,
  trendingInGameQuery,
  watchedCardsActivityQuery,
} from '@/lib/discovery/home/personal-queries'
import { useInterestProfile } from '@/lib/discovery/interest/interest-profile'
import { labelOf } from '@/lib/listings/labels'
import { HRow } from './HRow'

/**
 * Takes the first two top games, in the profile's order. Without a profile, as while it loads, the
 * list is empty, which drops both the trending strips and the caption, but the other two strips
 * still render.
 */
export function PersonalizedSection({ userId }: { userId: string }) {
  const games = useInterestProfile().data?.top_games.slice(0, 2) ?? []
  return (
    <StripGroup
      title="For you"
      emptyHint="Open listings, follow sellers or watch cards, and picks for you will appear here."
      icon={SparklesIcon}
      caption={games.length > 0 ? 'Based on your activity' : undefined}
    >
      {games.map((game) => (
        <TrendingByGameStrip key={game} game={game} />
      ))}
      <FollowedSellersStrip userId={userId} />
      <WatchedCardsActivityStrip userId={userId} />
    </StripGroup>
  )
}

/**
 * Being a component of its own lets each game call useQuery once, whereas a hook inside the map
 * above would break when the number of games changes. The title uses the game's label, but the
 * browse link needs the raw value.
 */
function TrendingByGameStrip({ game }: { game: string }) {
  const { data, isLoading } = useQuery(trendingInGameQuery(game))
  return (
    <HRow
      title={`Trending in ${labelOf(GAMES, game)}`}
      icon={FlameIcon}
      items={data}
      loading={isLoading}
      href={{ to: '/browse', search: { game } }}
    />
  )
}

function FollowedSellersStrip({ userId }: { userId: string }) {
  const { data, isLoading } = useQuery(followedSellersQuery(userId))
  return <HRow title="From sellers you follow" icon={UsersIcon} items={data} loading={isLoading} />
}

function WatchedCardsActivityStrip({ userId }: { userId: string }) {
  const { data, isLoading } = useQuery(watchedCardsActivityQuery(userId))
  return <HRow title="New on cards you watch" icon={BellIcon} items={data} loading={isLoading} />
}
