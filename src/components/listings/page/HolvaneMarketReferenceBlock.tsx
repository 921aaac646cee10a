/*
 * Shows the outside price in pesos, in its source currency, or both, with the variant and
 * condition it applies to.
 */
import { Panel } from '@/components/ui/panel'
import { formatVariantLabel } from '@/lib/catalogue/cards/price-labels'
import { formatPhpEstimate, formatSourceAmount } from '@/lib/catalogue/market-reference/market-reference'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'

/** The card's price outside this marketplace, which the seller attached to the listing. */
export function HolvaneMarketReferenceBlock({ listing }: { listing: ListingRecord }) {
  const pesos = formatPhpEstimate(listing.market_reference_php)
  const source = formatSourceAmount(
    listing.market_reference_source_amount,
    listing.market_reference_source_currency,
  )
  // The flag alone isn't enough: without an amount, the panel would hold little more than a title
  // and a disclaimer. One amount suffices, so a source price without a peso estimate still gets
  // the block.
  if (!listing.market_reference_enabled || (!pesos && !source)) return null

  const variant = listing.market_reference_variant?.trim()
  // Drops whatever is missing, so that the separator stands just between two facts: a blank
  // variant with the condition "NM" gives "NM", not " · NM".
  const facts = [variant && formatVariantLabel(variant), listing.market_reference_condition].filter(Boolean)
  return (
    <Panel asChild>
      <section>
        <h2 className="text-ink-soft text-sm">Holvane Market Reference</h2>
        {pesos && (
          <p className="mt-1">
            <span className="price text-xl">{pesos}</span>{' '}
            <span className="text-ink-faint text-xs">estimate</span>
          </p>
        )}
        {source && <p className="mt-0.5 text-ink-soft text-sm tabular-nums">{source}</p>}
        {facts.length > 0 && <p className="mt-0.5 text-ink-soft text-sm">{facts.join(' · ')}</p>}
        <p className="mt-2 text-ink-faint text-xs">Reference only. Actual PH selling prices may vary.</p>
      </section>
    </Panel>
  )
}
