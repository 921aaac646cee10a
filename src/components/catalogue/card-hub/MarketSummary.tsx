import { QueryResult } from '@/components/catalogue/ecosystem/QueryResult'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Panel } from '@/components/ui/panel'
import { formatPrice } from '@/lib/base/format-price'
import { pluralize } from '@/lib/base/pluralize'
import type { HubSale } from '@/lib/catalogue/card-hub/hub-reads'
import { salesOfOnePrint, summarizeSales } from '@/lib/catalogue/card-hub/market-figures'
import type { Market } from '@/lib/catalogue/card-hub/use-market'
import { describeSale } from './SaleLists'
import { TrendBadge } from './TrendBadge'

export function MarketSummary({ sales }: Pick<Market, 'sales'>) {
  return (
    <section
      aria-label="Market summary"
      className="mt-4 rounded-md bg-ground md:sticky md:top-16 md:z-30 md:shadow-float"
    >
      <QueryResult query={sales} placeholder="h-55 md:h-25">
        {(rows) => <Summary sales={rows} />}
      </QueryResult>
    </section>
  )
}

function Summary({ sales }: { sales: HubSale[] }) {
  const summary = summarizeSales(salesOfOnePrint(sales))
  if (!summary) return <Panel className="text-ink-soft text-md">No verified sales recorded yet.</Panel>
  const { newest } = summary
  return (
    <Panel className="grid grid-cols-1 gap-x-6 gap-y-2.5 md:grid-cols-[15rem_minmax(0,1fr)]">
      <div className="flex items-start justify-between gap-3 md:row-span-2">
        <div>
          <p className="text-ink-faint text-xs">Last Verified Sale</p>
          <p className="price text-2xl">{formatPrice(newest.final_price)}</p>
          <p className="text-ink-faint text-xs">{describeSale(newest)}</p>
        </div>
        <TrendBadge trend={summary.trend} />
      </div>
      <FigureGrid className="sm:grid-cols-4">
        <FigureTile bare label="Average" value={formatPrice(summary.average)} />
        <FigureTile bare label="Median" value={formatPrice(summary.median)} />
        <FigureTile bare label="Lowest" value={formatPrice(summary.lowest)} />
        <FigureTile bare label="Highest" value={formatPrice(summary.highest)} />
      </FigureGrid>
      <p className="text-ink-faint text-xs">
        Based on {pluralize(summary.count, 'verified Holvane transaction')}.
      </p>
    </Panel>
  )
}
