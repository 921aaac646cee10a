import { FeedRows } from '@/components/discovery/activity/FeedRows'
import { EmptyState } from '@/components/ui/empty-state'
import { LineChart } from '@/components/ui/line-chart'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { CONDITIONS, LANGUAGES } from '@/data/marketplace'
import { formatDate, formatDay } from '@/lib/base/format-date'
import { formatPrice } from '@/lib/base/format-price'
import { formatRelativeTime } from '@/lib/base/relative-time'
import { useMounted } from '@/lib/base/use-mounted'
import type { PublicSale } from '@/lib/discovery/market/public-sales'
import { summarizeSales } from '@/lib/discovery/market/sale-statistics'
import { labelOf } from '@/lib/listings/labels'
import { SaleFigures } from './SaleFigures'

const LISTED_SALES = 20

/** The figures, trend and list of a product's sales. `sales` are sorted from new to old. */
export function SalesHistory({ sales }: { sales: PublicSale[] }) {
  const figures = summarizeSales(sales)
  if (!figures || !sales[0])
    return <EmptyState title="Not enough verified sales data yet for this product." />
  return (
    <div>
      <LastSale sale={sales[0]} />
      <SaleFigures figures={figures} className="mt-2 sm:grid-cols-4" />
      {sales.length > 1 && <Trend sales={sales.toReversed()} />}
      <Section title="Recent Verified Sales" action={`${figures.count} total`}>
        <FeedRows>
          {sales.slice(0, LISTED_SALES).map((sale) => (
            <SaleRow key={sale.id} sale={sale} />
          ))}
        </FeedRows>
      </Section>
    </div>
  )
}

function LastSale({ sale }: { sale: PublicSale }) {
  const age = useMounted() && formatRelativeTime(sale.verified_at, Date.now())
  return (
    <Panel asChild>
      <dl>
        <dt className="text-ink-faint text-xs">Last Verified Sale</dt>
        <dd className="price text-3xl">{formatPrice(sale.final_price)}</dd>
        <dd className="mt-0.5 text-ink-soft text-sm">
          {formatDate(sale.verified_at)}
          {age && ` · ${age}`}
        </dd>
      </dl>
    </Panel>
  )
}

/** The chart of the prices. Here, `sales` are sorted from old to new. */
function Trend({ sales }: { sales: PublicSale[] }) {
  const describe = (sale: PublicSale) => `${formatPrice(sale.final_price)} on ${formatDate(sale.verified_at)}`
  return (
    <Section title="Price Trend">
      <Panel>
        <LineChart
          name="Price"
          hasDots
          points={sales.map((sale) => ({ label: formatDay(sale.verified_at), value: sale.final_price }))}
          formatTick={formatPrice}
          summary={`From ${describe(sales[0]!)} to ${describe(sales.at(-1)!)}.`}
        />
      </Panel>
    </Section>
  )
}

function SaleRow({ sale }: { sale: PublicSale }) {
  const facts = [
    sale.transaction_type,
    labelOf(CONDITIONS, sale.condition),
    labelOf(LANGUAGES, sale.language),
  ]
  return (
    <li className="flex items-center justify-between gap-3 px-3.5 py-2.5">
      <div className="min-w-0">
        <p className="price">{formatPrice(sale.final_price)}</p>
        <p className="text-ink-faint text-xs first-letter:uppercase">{facts.filter(Boolean).join(' · ')}</p>
      </div>
      <p className="shrink-0 text-ink-soft text-sm">{formatDate(sale.verified_at)}</p>
    </li>
  )
}
