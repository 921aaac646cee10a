/*
 * Lists recent sales as rows that link to the sold item, with title, age and final price. The
 * query result passes through three states in order: a placeholder while pending, nothing for an
 * empty list, otherwise the section with a link to all sales.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { ShieldCheckIcon } from 'lucide-react'
import { FeedRows, feedRowClass } from '@/components/discovery/activity/FeedRows'
import { FeedSection } from '@/components/discovery/related/StripShell'
import { formatPrice } from '@/lib/base/format-price'
import { formatRelativeTime } from '@/lib/base/relative-time'
import { recentSalesQuery } from '@/lib/discovery/home/discovery-queries'
import { linkToSale } from '@/lib/discovery/market/public-sales'
import { SectionPlaceholder } from './HRow'
import { SECTION_HEIGHTS } from './section-heights'

export function RecentlyVerifiedSales() {
  const { data: sales = [], isPending } = useQuery(recentSalesQuery())
  // This check must come before the one for length, since sales defaults to an empty list and the
  // section would otherwise vanish while loading. The placeholder's h-84 equals six rows of h-14,
  // so a change to the row height affects it too.
  if (isPending) return <SectionPlaceholder block={SECTION_HEIGHTS.sales} />
  if (sales.length === 0) return null
  return (
    <FeedSection title="Recently Verified Sales" icon={ShieldCheckIcon} href={{ to: '/sold' }}>
      <FeedRows>
        {sales.map((sale) => (
          <li key={sale.id} className="h-14">
            <Link {...linkToSale(sale)} className={`${feedRowClass} h-full`}>
              <span className="grid min-w-0 flex-1 grid-cols-1">
                <span className="truncate font-semibold text-md">{sale.title}</span>
                <span className="text-ink-faint text-xs">
                  {formatRelativeTime(sale.verified_at, Date.now())}
                </span>
              </span>
              <span className="price shrink-0 text-md">{formatPrice(sale.final_price)}</span>
            </Link>
          </li>
        ))}
      </FeedRows>
    </FeedSection>
  )
}
