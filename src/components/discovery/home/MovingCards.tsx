/*
 * Shows two tiles about cards on the move, one by watchers and one by price. Each tile runs its
 * own query and settles alone: a placeholder while pending, then a linked tile, or nothing if
 * there is no card.
 */
import { useQuery } from '@tanstack/react-query'
import { EyeIcon, TrendingUpIcon } from 'lucide-react'
import { Skeleton } from '@/components/ui/skeleton'
import { formatPrice } from '@/lib/base/format-price'
import { fastestRisingCardQuery, mostWatchedCardQuery } from '@/lib/discovery/home/pulse-queries'
import { HighlightTile } from './HighlightTile'

/**
 * Has no height of its own, since the grid's fixed rows give it that of a finished tile.
 */
const placeholder = <Skeleton className="rounded-md" />
const linkToKey = (slug: string) => ({ to: '/card/$slug', params: { slug } })

/**
 * When both cards return null the grid has no child nodes, and empty:hidden then removes it along
 * with its top margin. A wrapper around either card would defeat this.
 */
export function MovingCards() {
  return (
    <div className="mt-7 grid auto-cols-fr auto-rows-22 gap-2 empty:hidden sm:grid-flow-col">
      <MostWatchedCard />
      <FastestRisingCard />
    </div>
  )
}

/**
 * The key is required because the link is built from it. It also stands in for a missing or empty
 * name.
 */
function MostWatchedCard() {
  const { data: card, isPending } = useQuery(mostWatchedCardQuery())
  if (isPending) return placeholder
  if (!card?.card_key) return null
  return (
    <HighlightTile link={linkToKey(card.card_key)} icon={EyeIcon} heading="Most Watched Card">
      <p className="truncate font-semibold">{card.name || card.card_key}</p>
      <p className="text-ink-soft text-sm">{card.watchers} watching</p>
    </HighlightTile>
  )
}

/**
 * The percentage is rounded to one decimal, so 12.34 reads "12.3%".
 */
function FastestRisingCard() {
  const { data: card, isPending } = useQuery(fastestRisingCardQuery())
  if (isPending) return placeholder
  if (!card) return null
  return (
    <HighlightTile link={linkToKey(card.key)} icon={TrendingUpIcon} heading="Fastest Rising Card · 7d">
      <p className="truncate font-semibold">{card.latest.title}</p>
      <p className="text-ink-soft text-sm tabular-nums">
        7d avg {formatPrice(card.recentAvg)}{' '}
        <span className="font-semibold text-good">▲ {card.pct.toFixed(1)}%</span>
      </p>
    </HighlightTile>
  )
}
