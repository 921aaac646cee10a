import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { ArrowRightIcon, ShieldCheckIcon } from 'lucide-react'
import { FeedSection } from '@/components/discovery/related/StripShell'
import { Panel } from '@/components/ui/panel'
import { Skeleton } from '@/components/ui/skeleton'
import { formatDate } from '@/lib/base/format-date'
import { formatPrice } from '@/lib/base/format-price'
import { pluralize } from '@/lib/base/pluralize'
import { formatRelativeTime } from '@/lib/base/relative-time'
import { linkToMarket } from '@/lib/discovery/market/market-link'
import { verifiedMarketQuery } from '@/lib/discovery/market/market-queries'
import type { Product, PublicSale } from '@/lib/discovery/market/public-sales'
import { summarizeSales } from '@/lib/discovery/market/sale-statistics'
import { SaleFigures } from './SaleFigures'

/** The verified sales of a listing's product. */
export function VerifiedMarketData({ product }: { product: Product }) {
  const { data: sales = [], isPending } = useQuery(verifiedMarketQuery(product))
  return (
    <FeedSection title="Verified Market Data" icon={ShieldCheckIcon}>
      <Panel className="grid grid-cols-1 gap-3">
        {isPending ? <Skeleton className="h-48" /> : <Sales sales={sales} />}
        <div className="flex items-center justify-between gap-3 border-line/60 border-t pt-3">
          <p className="text-ink-faint text-xs">Based only on verified Holvane transactions.</p>
          <Link {...linkToMarket(product)} className="link inline-flex shrink-0 items-center gap-1 text-sm">
            Full history
            <ArrowRightIcon aria-hidden className="size-4" />
          </Link>
        </div>
      </Panel>
    </FeedSection>
  )
}

function Sales({ sales }: { sales: PublicSale[] }) {
  const figures = summarizeSales(sales)
  const [last] = sales
  if (!figures || !last) return <p className="text-ink-soft text-md">Not enough verified sales data yet.</p>
  return (
    <>
      <dl>
        <dt className="text-ink-faint text-xs">Last Sold</dt>
        <dd className="price text-2xl">{formatPrice(last.final_price)}</dd>
        <dd className="text-ink-faint text-xs">{formatRelativeTime(last.verified_at, Date.now()) ?? '—'}</dd>
      </dl>
      <SaleFigures figures={figures} bare />
      <p className="flex justify-between gap-3 text-ink-soft text-xs">
        <span>{pluralize(sales.length, 'verified sale')}</span>
        {last.verified_at && <span>Last: {formatDate(last.verified_at)}</span>}
      </p>
    </>
  )
}
