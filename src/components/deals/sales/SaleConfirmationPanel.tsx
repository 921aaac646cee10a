import { useQuery } from '@tanstack/react-query'
import { BadgeCheckIcon, CircleXIcon, TriangleAlertIcon } from 'lucide-react'
import { FigureGrid, FigureTile } from '@/components/ui/figure-tile'
import { Panel } from '@/components/ui/panel'
import { cn } from '@/lib/base/cn'
import { formatPrice } from '@/lib/base/format-price'
import { saleStateOf, TRANSACTION_TYPES } from '@/lib/deals/sales/sale-facts'
import { listingSaleQuery } from '@/lib/deals/sales/sale-queries'
import { labelOf } from '@/lib/listings/labels'
import { QuotedNote } from './QuotedNote'
import { SaleAnswerControls } from './SaleAnswerControls'
import { SaleStatusBadge } from './SaleStatusBadge'

const HEADINGS = {
  verified: { icon: BadgeCheckIcon, colour: 'text-good', text: 'Verified Sale' },
  rejected: { icon: CircleXIcon, colour: 'text-bad', text: 'Sale disputed by buyer' },
  pending: { icon: TriangleAlertIcon, colour: 'text-warn', text: 'Sold · awaiting buyer confirmation' },
}

/** The sale of a listing, or of one of its copies. Only its two parties and staff can see it. */
export function SaleConfirmationPanel({ listingId, userId }: { listingId: string; userId: string }) {
  const { data: sale } = useQuery(listingSaleQuery(listingId, userId))
  if (!sale) return null
  const state = saleStateOf(sale)
  const { icon: Icon, colour, text } = HEADINGS[state]
  return (
    <Panel asChild className="grid grid-cols-1 gap-3">
      <section aria-label="Sale">
        <div className="flex flex-wrap items-center justify-between gap-2">
          <h2 className="flex items-center gap-2 text-base">
            <Icon aria-hidden className={cn('size-5 shrink-0', colour)} />
            {text}
          </h2>
          <SaleStatusBadge status={state} />
        </div>
        <FigureGrid>
          <FigureTile bare label="Final price" value={formatPrice(sale.final_price)} />
          <FigureTile bare label="Type" value={labelOf(TRANSACTION_TYPES, sale.transaction_type)} />
        </FigureGrid>
        {state === 'pending' && sale.buyer_id === userId && (
          <>
            <p className="text-md">
              Did this transaction happen? Your confirmation makes this a Verified Sale used for fair market
              data.
            </p>
            <SaleAnswerControls key={sale.id} saleId={sale.id} />
          </>
        )}
        {state === 'pending' && sale.seller_id === userId && (
          <p className="text-ink-soft text-md">Waiting for buyer to confirm. They've been notified.</p>
        )}
        <QuotedNote text={sale.notes} />
      </section>
    </Panel>
  )
}
