import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import type { ComponentType, ReactNode } from 'react'
import { RowPhoto } from '@/components/accounts/profile/RowPhoto'
import { EmptyLine } from '@/components/ui/empty-line'
import { Panel } from '@/components/ui/panel'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { formatDate } from '@/lib/base/format-date'
import { formatPrice } from '@/lib/base/format-price'
import { itemOf, TRANSACTION_TYPES } from '@/lib/deals/sales/sale-facts'
import { pendingSalesQuery, type Sale } from '@/lib/deals/sales/sale-queries'
import { labelOf } from '@/lib/listings/labels'
import { SaleAnswerControls } from './SaleAnswerControls'
import { SoldItemLink } from './SoldItemLink'

const PRICE_REPORT = { placeholder: 'What was wrong with this transaction?', rows: 2, submitLabel: 'Submit' }

/** Sales that wait for the buyer's answer: first the user's purchases, then their own sales. */
export function PendingConfirmations({ userId }: { userId: string }) {
  return (
    <div className="grid grid-cols-1 gap-5">
      <PendingSales
        query={pendingSalesQuery(userId, 'buyer')}
        title="Awaiting your confirmation"
        emptyText="No pending purchases to confirm."
        Card={BuyerCard}
      />
      <PendingSales
        query={pendingSalesQuery(userId, 'seller')}
        title="Sold · pending buyer confirmation"
        emptyText="No sales waiting on a buyer."
        Card={SellerCard}
      />
    </div>
  )
}

type PendingSalesProps = {
  query: ReturnType<typeof pendingSalesQuery>
  title: string
  emptyText: string
  Card: ComponentType<{ sale: Sale }>
}

function PendingSales({ query, title, emptyText, Card }: PendingSalesProps) {
  const { data: sales, isError, refetch } = useQuery(query)
  return (
    <section aria-label={title} className="grid grid-cols-1 gap-2.5">
      <h3>
        {title} ({sales?.length ?? 0})
      </h3>
      {isError && <QueryError compact onRetry={refetch} />}
      {!sales && !isError && <Placeholders count={1} className="h-17" />}
      {sales?.length === 0 && <EmptyLine>{emptyText}</EmptyLine>}
      {sales?.map((sale) => (
        <Card key={sale.id} sale={sale} />
      ))}
    </section>
  )
}

function BuyerCard({ sale }: { sale: Sale }) {
  return (
    <ShellCard sale={sale} counterparty={sale.seller} status="Pending buyer confirmation">
      <SaleAnswerControls saleId={sale.id} report={PRICE_REPORT} />
      <Link
        to="/sale-confirmation/$id"
        params={{ id: sale.id }}
        className="link justify-self-center py-1.5 text-sm"
      >
        Open full confirmation page
      </Link>
    </ShellCard>
  )
}

function SellerCard({ sale }: { sale: Sale }) {
  return (
    <ShellCard sale={sale} counterparty={sale.buyer} status="Waiting for buyer">
      <p className="-mt-1.5 text-ink-soft text-sm">
        Buyer has been notified. Once they confirm, this becomes a Verified Sale.
      </p>
    </ShellCard>
  )
}

type ShellCardProps = { sale: Sale; counterparty: Sale['seller']; status: string; children: ReactNode }

function ShellCard({ sale, counterparty, status, children }: ShellCardProps) {
  const item = itemOf(sale)
  return (
    <Panel asChild className="grid grid-cols-1 gap-2.5">
      <article>
        <div className="flex gap-3">
          {item?.picture && <RowPhoto src={item.picture} />}
          <div className="min-w-0">
            {item ? (
              <SoldItemLink sale={sale} className="touch-target block font-semibold hover:underline">
                <span className="line-clamp-2">{item.title}</span>
              </SoldItemLink>
            ) : (
              <p className="text-ink-soft text-sm">
                <span className="line-clamp-2 font-semibold text-base text-ink">{sale.title}</span>
                Listing unavailable
              </p>
            )}
            <p className="truncate text-ink-faint text-sm">@{counterparty?.username ?? 'unknown'}</p>
            <p className="text-ink-soft text-sm">
              <span className="price text-base text-ink">{formatPrice(sale.final_price)}</span> ·{' '}
              {labelOf(TRANSACTION_TYPES, sale.transaction_type)} · {formatDate(sale.created_at)}
            </p>
          </div>
        </div>
        <p className="font-semibold text-2xs text-warn uppercase tracking-wide">{status}</p>
        {children}
      </article>
    </Panel>
  )
}
