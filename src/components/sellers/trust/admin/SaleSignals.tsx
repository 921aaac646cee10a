/*
 * Shows staff two lists of sales: those that the buyer rejected and those with signs of trust
 * abuse. Both draw the same kind of row with the same limit and share the helpers for title and
 * amount. They differ in what staff can do: a dispute is only shown, while an abuse signal has a
 * button that excludes the sale or restores it.
 */
import { useQuery } from '@tanstack/react-query'
import { CircleAlertIcon, GavelIcon, type LucideIcon, TriangleAlertIcon } from 'lucide-react'
import { QuotedNote } from '@/components/deals/sales/QuotedNote'
import { ActionButton } from '@/components/staff/ActionButton'
import { LocalTime } from '@/components/staff/LocalTime'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Badge } from '@/components/ui/badge'
import { isFurtherCopy } from '@/lib/deals/sales/sale-review-queries'
import {
  disputesQuery,
  SIGNALS_LIMIT,
  type SignalledSale,
  toggleExclude,
  trustAbuseQuery,
} from '@/lib/sellers/trust/trust-signal-queries'
import { MemberLink } from './MemberLink'

/**
 * Names the buyer first, since the buyer is the one who acted. `TrustAbuse` has the opposite
 * order, from seller to buyer.
 */
export function Disputes() {
  const sales = useQuery(disputesQuery())
  return (
    <StaffList query={sales} keyOf={byId} empty="No active disputes." limit={SIGNALS_LIMIT}>
      {(sale) => (
        <StaffCard label={sale.title}>
          <CardRow>
            <SaleTitle icon={TriangleAlertIcon} title={sale.title} />
            <Badge tone="bad">Buyer rejected</Badge>
          </CardRow>
          <p>
            <MemberLink id={sale.buyer_id} profile={sale.buyer} /> rejected sale from{' '}
            <MemberLink id={sale.seller_id} profile={sale.seller} /> — <Amount sale={sale} />
          </p>
          <QuotedNote text={sale.buyer_response_notes} />
          <LocalTime at={sale.created_at} className="text-ink-faint text-xs" />
        </StaffCard>
      )}
    </StaffList>
  )
}

/**
 * An excluded sale is still drawn, dimmed, so that it can be restored. `toggleExclude` gets the
 * whole sale instead of a target state. Flag codes become words by replacing each underscore, so
 * `one_two_three` reads "one two three".
 */
export function TrustAbuse() {
  const sales = useQuery(trustAbuseQuery())
  return (
    <StaffList query={sales} keyOf={byId} empty="No trust-abuse signals." limit={SIGNALS_LIMIT}>
      {(sale) => (
        <StaffCard label={sale.title} isDimmed={sale.excluded_from_market}>
          <CardRow>
            <SaleTitle icon={CircleAlertIcon} title={sale.title} />
            {sale.excluded_from_market && <Badge>Excluded</Badge>}
            {isFurtherCopy(sale) && <Badge>Further copy</Badge>}
            {sale.suspicion_flags.map((code) => (
              <Badge key={code} tone="bad">
                {code.replaceAll('_', ' ')}
              </Badge>
            ))}
          </CardRow>
          <p>
            <MemberLink id={sale.seller_id} profile={sale.seller} /> →{' '}
            <MemberLink id={sale.buyer_id} profile={sale.buyer} /> — <Amount sale={sale} />
          </p>
          <CardRow className="justify-between">
            <LocalTime at={sale.created_at} className="text-ink-faint text-xs" />
            <ActionButton icon={GavelIcon} action={() => toggleExclude(sale)}>
              {sale.excluded_from_market ? 'Restore' : 'Exclude from reputation'}
            </ActionButton>
          </CardRow>
        </StaffCard>
      )}
    </StaffList>
  )
}

/**
 * The prop is renamed to `Icon` because JSX takes a lowercase tag for an HTML element.
 */
function SaleTitle({ icon: Icon, title }: { icon: LucideIcon; title: string }) {
  return (
    <h2 className="flex gap-2 text-base">
      <Icon aria-hidden className="mt-0.5 size-4.5 shrink-0 text-warn" />
      {title}
    </h2>
  )
}

/**
 * Keeps the currency and the figure on one line. The separators follow the browser's locale: 12500
 * reads "12,500" in US English and "12.500" in German.
 */
function Amount({ sale }: { sale: SignalledSale }) {
  return (
    <span className="whitespace-nowrap tabular-nums">
      {sale.currency} {sale.final_price.toLocaleString()}
    </span>
  )
}
