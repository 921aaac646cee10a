/*
 * Shows two independent groups of peso figures for a print: what is on offer now and what has been
 * sold. Either group is left out when its data is missing, so the result can be empty. The amounts
 * go through one helper that knows how to show a missing figure. The age of the last sale depends
 * on the current time and therefore waits until the component is mounted.
 */
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { formatShortDate } from '@/lib/base/format-date'
import { formatRelativeTime } from '@/lib/base/relative-time'
import { useMounted } from '@/lib/base/use-mounted'
import { formatWholePhp } from '@/lib/catalogue/cards/external-price'
import type { PriceIntelligence } from '@/lib/catalogue/price-pages/price-intelligence.server'

/**
 * Null means that there is no such figure. The test is for null itself, so an amount of 0 is still
 * formatted as a price.
 */
const php = (amount: number | null) => (amount === null ? '—' : formatWholePhp(amount))

/** The prices at which this print of the card is offered and sold in this marketplace. */
export function MarketFigures({ listings, sales }: Pick<PriceIntelligence, 'listings' | 'sales'>) {
  // The age of the last sale is computed from Date.now(), which gives different results on the
  // server and in the browser. Hydration needs both to draw the same text first, so a placeholder
  // stands in until this turns true.
  const isMounted = useMounted()
  return (
    <>
      {listings && (
        <Section title="Holvane Market Data">
          <FigureGrid className="sm:grid-cols-4">
            <FigureTile label="Active Listings" value={listings.count} />
            <FigureTile label="Lowest" value={php(listings.lowest)} />
            <FigureTile label="Average" value={php(listings.average)} />
            <FigureTile label="Highest" value={php(listings.highest)} />
          </FigureGrid>
        </Section>
      )}
      {sales && (
        <Section title="Verified Sales">
          <FigureGrid>
            <FigureTile
              label="Last Sale"
              value={php(sales.last.price)}
              // Only shown after hydration, since the server's clock may differ. The space keeps the line's
              // height.
              sub={isMounted ? formatRelativeTime(sales.last.at, Date.now()) : '\u00a0'}
            />
            <FigureTile label="30 Day Average" value={php(sales.avg30)} />
          </FigureGrid>
          <Panel className="mt-2">
            <DefinitionList>
              {sales.recent.map(({ at, price }) => (
                <Definition key={`${at} ${price}`} term={formatShortDate(at)}>
                  <span className="price">{php(price)}</span>
                </Definition>
              ))}
            </DefinitionList>
          </Panel>
        </Section>
      )}
    </>
  )
}
