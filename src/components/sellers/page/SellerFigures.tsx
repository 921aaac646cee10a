/*
 * Shows a seller's numbers as a grid of tiles. They come from the profile row passed in, from
 * separate queries for listing counts and trust stats, and, for the response tile, from the
 * seller's activity. These sources settle independently, so a tile falls back to a dash when its
 * own source has no value, while the others still show theirs.
 */
import { useQuery } from '@tanstack/react-query'
import {
  BadgeCheckIcon,
  CalendarIcon,
  HandshakeIcon,
  MessageCircleIcon,
  PackageIcon,
  SearchIcon,
  ShoppingBagIcon,
  StarIcon,
  StoreIcon,
  TrendingUpIcon,
} from 'lucide-react'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import type { Tables } from '@/lib/backend/database-types'
import { dateFormat } from '@/lib/base/format-date'
import { sellerCountsQuery } from '@/lib/sellers/page/seller-queries'
import { useSellerActivity, useSellerViewer } from '@/lib/sellers/page/use-seller-viewer'
import { trustStatsQuery } from '@/lib/sellers/trust/trust-queries'

/** "Mar 2025" */
const formatMonth = dateFormat({ month: 'short', year: 'numeric' })

/** The seller's figures. One that couldn't be loaded is shown as a dash, never as 0. */
export function SellerFigures({ seller }: { seller: Tables<'profiles'> }) {
  // Both results are undefined while loading and after a failed first load, which is why the tiles
  // read them with `?.`.
  const { data: counts } = useQuery(sellerCountsQuery(seller.id))
  const { data: stats } = useQuery(trustStatsQuery(seller.id))
  const { successful_deals_override: override, verified } = seller
  // `??` lets an override of 0 win. With an override of 0 and 7 verified deals, the tile shows 0;
  // with null, it shows 7.
  const deals = override ?? stats?.verified_deals
  // The line below the number must match where the number came from: the breakdown explains the
  // calculated figure and would contradict an override. Without an override or stats there is no
  // such line.
  const dealsSource =
    override === null
      ? stats && `${stats.verified_sales_count} sales · ${stats.purchases_count} purchases`
      : 'Verified by admin'
  // An average of 0 or null counts as no rating and gives a dash, while 4.67 gives "4.7 / 5". The
  // deals tile is highlighted only for a number above zero, because `Boolean(0)` is false.
  return (
    <FigureGrid className="sm:grid-cols-3 lg:grid-cols-4">
      <FigureTile icon={StoreIcon} label="Active Listings" value={counts?.active ?? '—'} />
      <FigureTile icon={PackageIcon} label="Sold" value={counts?.sold ?? '—'} />
      <FigureTile
        icon={HandshakeIcon}
        label="Successful Deals"
        value={deals ?? '—'}
        sub={dealsSource}
        highlight={Boolean(deals)}
      />
      <FigureTile
        icon={TrendingUpIcon}
        label="Sales"
        value={stats?.verified_sales_count ?? '—'}
        sub="Verified"
      />
      <FigureTile
        icon={ShoppingBagIcon}
        label="Purchases"
        value={stats?.purchases_count ?? '—'}
        sub="Verified"
      />
      <FigureTile
        icon={SearchIcon}
        label="Active LF"
        value={counts?.lfOpen ?? '—'}
        sub={counts && `${counts.lfFound} found`}
      />
      <FigureTile
        icon={StarIcon}
        label="Rating"
        value={stats?.avg_rating ? `${stats.avg_rating.toFixed(1)} / 5` : '—'}
        sub={stats && `${stats.reviews_count} reviews`}
      />
      <ResponseTile sellerId={seller.id} />
      <FigureTile
        icon={CalendarIcon}
        label="Joined"
        value={formatMonth(seller.created_at)}
        sub={verified && 'Verified seller'}
        highlight={verified}
      />
      {verified && (
        <FigureTile icon={BadgeCheckIcon} label="Verified" value="Trusted" sub="By admin" highlight />
      )}
    </FigureGrid>
  )
}

/**
 * How often the seller has replied to this viewer. The "Response rate" in the trust block covers all members.
 */
function ResponseTile({ sellerId }: { sellerId: string }) {
  // Used just for the fallback: a rate that is a number is shown even on the viewer's own page.
  const { isOwn } = useSellerViewer(sellerId)
  const rate = useSellerActivity(sellerId)?.responseRate
  // Checks the type rather than truthiness, so a rate of 0 is shown as "0%".
  const hasRate = typeof rate === 'number'
  // An undefined rate means that the activity isn't there, so it gets a dash. A null rate on
  // somebody else's page means loaded but without a figure, and reads "New".
  const withoutRate = isOwn || rate === undefined ? '—' : 'New'
  return (
    <FigureTile
      icon={MessageCircleIcon}
      label="Response"
      value={hasRate ? `${rate}%` : withoutRate}
      sub={hasRate && 'from your DMs'}
    />
  )
}
