import { useQuery } from '@tanstack/react-query'
import { Badge } from '@/components/ui/badge'
import { Collapsible } from '@/components/ui/collapsible'
import { Definition, DefinitionList } from '@/components/ui/definition-list'
import { Panel } from '@/components/ui/panel'
import { formatDateTime, formatShortDate } from '@/lib/base/format-date'
import { describeAutoPricing } from '@/lib/listings/page/auto-pricing'
import {
  type ListingRecord,
  priceHistoryQuery,
  priceLimitsQuery,
} from '@/lib/listings/page/listing-page-queries'
import { ResumePricingButton } from './ResumePricingButton'

const formatTime = (time: string | null) => (time ? formatDateTime(time) : '—')
const formatAmount = (amount: number | null) => `₱${(amount ?? 0).toLocaleString('en-PH')}`

/** Tells the seller how the price follows the market, and why it may have stopped doing so. */
export function MarketLinkedSellerStatus({ listing }: { listing: ListingRecord }) {
  const { data: limits } = useQuery(priceLimitsQuery(listing.id))
  const floor = limits?.market_link_min_floor ?? null
  const ceiling = limits?.market_link_max_ceiling ?? null
  const { isLive, label, tone, warning } = describeAutoPricing({
    ...listing,
    auto_pricing_pause_reason: limits?.auto_pricing_pause_reason ?? null,
  })
  return (
    <Panel className="w-full">
      <div className="flex flex-wrap items-center gap-x-2.5 gap-y-1 text-ink-soft text-sm tabular-nums">
        <Badge tone={tone}>{label}</Badge>
        {floor !== null && <span>Floor {formatAmount(floor)}</span>}
        {ceiling !== null && <span>· Ceiling {formatAmount(ceiling)}</span>}
      </div>
      {warning && <p className="mt-2 text-sm text-warn">{warning}</p>}
      {limits && <ResumePricingButton listing={listing} floor={floor} ceiling={ceiling} />}
      {isLive && (
        <>
          <DefinitionList className="mt-3 text-sm">
            <Definition term="Last auto-priced">{formatTime(listing.last_auto_priced_at)}</Definition>
            <Definition term="Last reference check">
              {formatTime(listing.last_market_reference_checked_at)}
            </Definition>
          </DefinitionList>
          <PriceHistory listingId={listing.id} />
        </>
      )}
    </Panel>
  )
}

function PriceHistory({ listingId }: { listingId: string }) {
  const { data: changes = [] } = useQuery(priceHistoryQuery(listingId))
  if (changes.length === 0) return null
  return (
    <Collapsible title={`Price history (${changes.length})`} className="mt-1 -mb-2 text-sm">
      <ul className="grid gap-2 text-ink-soft tabular-nums">
        {changes.map(({ id, created_at, old_price_php, new_price_php, reason }) => (
          <li key={id} className="flex flex-wrap gap-x-2">
            <span className="text-ink-faint">{formatShortDate(created_at)}</span>
            <span>
              {formatAmount(old_price_php)} → <b className="text-ink">{formatAmount(new_price_php)}</b>
            </span>
            <span className="text-ink-faint">{reason}</span>
          </li>
        ))}
      </ul>
    </Collapsible>
  )
}
