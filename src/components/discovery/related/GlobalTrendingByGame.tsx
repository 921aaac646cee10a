import { useQuery } from '@tanstack/react-query'
import { FlameIcon } from 'lucide-react'
import { HRow } from '@/components/discovery/home/HRow'
import { GAMES } from '@/data/marketplace'
import { globalTrendingQuery } from '@/lib/discovery/related/related-queries'
import { labelOf } from '@/lib/listings/labels'
import { StripGroup } from './StripGroup'

const DEFAULT_GAMES = ['pokemon', 'one_piece', 'mtg', 'lorcana']

export function GlobalTrendingByGameSection({ games = DEFAULT_GAMES }: { games?: string[] }) {
  return (
    <StripGroup
      title="Trending across the marketplace"
      icon={FlameIcon}
      caption="Last 14 days"
      emptyHint="The most viewed new listings of each game will appear here."
    >
      {games.map((game) => (
        <GlobalTrendingByGameStrip key={game} game={game} />
      ))}
    </StripGroup>
  )
}

type GlobalTrendingByGameStripProps = { game: string; limit?: number; windowDays?: number }

export function GlobalTrendingByGameStrip({
  game,
  limit = 12,
  windowDays = 14,
}: GlobalTrendingByGameStripProps) {
  const { data, isLoading } = useQuery(globalTrendingQuery(game, windowDays, limit))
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
