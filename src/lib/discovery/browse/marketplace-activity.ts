import { queryOptions } from '@tanstack/react-query'
import { GAMES } from '@/data/marketplace'
import { DIFFERS_FOR_MEMBERS } from '@/lib/backend/read-as-visitor'
import { supabase } from '@/lib/backend/supabase'
import { DAY, MINUTE } from '@/lib/base/time-units'
import { countLfPosts } from '@/lib/community/lf/lf-filters'
import { LIVE_STATUSES } from '@/lib/listings/listing-card-data'

export type MarketplaceActivity = { activeListings: number; lfRequests: number; recentlySold: number }

export const marketplaceActivityQuery = (game: string | undefined) =>
  queryOptions({
    queryKey: ['browse-activity', game ?? null],
    queryFn: () =>
      (typeof window === 'undefined' ? readShared : getMarketplaceActivity)({ game: game ?? null }),
    staleTime: MINUTE,
    meta: DIFFERS_FOR_MEMBERS,
  })

/** Returns exact counts. A count that fails is 0. */
export async function getMarketplaceActivity({
  game,
}: {
  game: string | null
}): Promise<MarketplaceActivity> {
  const countListings = () => {
    const query = supabase.from('listings').select('id', { count: 'exact', head: true })
    return game ? query.eq('game', game) : query
  }
  const [active, lfRequests, sold] = await Promise.all([
    countListings().in('status', LIVE_STATUSES),
    countLfPosts({ game: game ?? undefined }),
    countListings()
      .eq('status', 'sold')
      .eq('sale_confirmation_status', 'verified')
      .gte('sold_at', new Date(Date.now() - 7 * DAY).toISOString()),
  ])
  return { activeListings: active.count ?? 0, lfRequests: lfRequests ?? 0, recentlySold: sold.count ?? 0 }
}

const shared = new Map<string | null, { until: number; activity: Promise<MarketplaceActivity> }>()

/**
 * Returns the counts from the server's cache, which is renewed once a minute. All visitors see the same
 * counts, and counting gets slower as the tables grow.
 */
function readShared({ game }: { game: string | null }): Promise<MarketplaceActivity> {
  // URLs may contain any text as the game, so only known games are cached.
  if (game && !GAMES.some(({ value }) => value === game)) return getMarketplaceActivity({ game })
  const known = shared.get(game)
  if (known && known.until > Date.now()) return known.activity
  const activity = getMarketplaceActivity({ game })
  shared.set(game, { until: Date.now() + MINUTE, activity })
  return activity
}
