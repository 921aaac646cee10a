import { useQuery } from '@tanstack/react-query'
import { ReceiptTextIcon } from 'lucide-react'
import { useState } from 'react'
import { ReviewDialog } from '@/components/deals/reviews/ReviewDialog'
import { Chip } from '@/components/ui/chip'
import { ChipRow } from '@/components/ui/chip-row'
import { EmptyState } from '@/components/ui/empty-state'
import { GrowingList } from '@/components/ui/growing-list'
import { Placeholders } from '@/components/ui/placeholders'
import { QueryError } from '@/components/ui/query-error'
import { ownReviewsQuery } from '@/lib/deals/reviews/review-queries'
import { sideOf } from '@/lib/deals/sales/sale-facts'
import { type Sale, transactionsQuery } from '@/lib/deals/sales/sale-queries'
import { TransactionRow } from './TransactionRow'

const FILTERS = [
  { label: 'All', role: null },
  { label: 'As buyer', role: 'buyer' },
  { label: 'As seller', role: 'seller' },
]

/** The user's confirmed sales and purchases, each with their review of the other party. */
export function TransactionHistory({ userId }: { userId: string }) {
  const sales = useQuery(transactionsQuery(userId))
  const reviews = useQuery(ownReviewsQuery(userId))
  const [role, setRole] = useState<string | null>(null)
  const [reviewed, setReviewed] = useState<Sale | null>(null)

  if (!sales.data || !reviews.data) {
    const retry = () => Promise.all([sales.refetch(), reviews.refetch()])
    return sales.isError || reviews.isError ? (
      <QueryError onRetry={retry} />
    ) : (
      <Placeholders count={2} className="h-42" />
    )
  }
  const shown = sales.data.filter((sale) => !role || sideOf(sale, userId).role === role)
  const reviewsBySale = new Map(reviews.data.map((review) => [review.sale_id, review]))
  const subjectOf = (sale: Sale) => ({ sale, userId, existing: reviewsBySale.get(sale.id) ?? null })
  return (
    <>
      <ChipRow aria-label="Show" className="mb-2">
        {FILTERS.map((filter) => (
          <Chip key={filter.label} selected={filter.role === role} onClick={() => setRole(filter.role)}>
            {filter.label}
          </Chip>
        ))}
      </ChipRow>
      {shown.length === 0 ? (
        <EmptyState icon={ReceiptTextIcon} title="No verified transactions yet." />
      ) : (
        <GrowingList name="transactions" items={shown}>
          {(rows) => (
            <ul className="grid grid-cols-1 gap-2.5">
              {rows.map((sale) => (
                <TransactionRow key={sale.id} {...subjectOf(sale)} onReview={() => setReviewed(sale)} />
              ))}
            </ul>
          )}
        </GrowingList>
      )}
      {reviewed && <ReviewDialog subject={subjectOf(reviewed)} onClose={() => setReviewed(null)} />}
    </>
  )
}
