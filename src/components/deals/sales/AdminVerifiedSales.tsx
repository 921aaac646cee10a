import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { byId, StaffList } from '@/components/staff/StaffList'
import { Select } from '@/components/ui/select'
import { pluralize } from '@/lib/base/pluralize'
import {
  findSaleView,
  SALE_VIEWS,
  SALES_LIMIT,
  salesToReviewQuery,
} from '@/lib/deals/sales/sale-review-queries'
import { ReviewedSaleCard } from './ReviewedSaleCard'

/** The staff's list of recorded sales. `initialFilter` is only read on mount: a new one needs a new `key`. */
export function AdminVerifiedSales({ initialFilter }: { initialFilter?: string }) {
  const [view, setView] = useState(findSaleView(initialFilter))
  const sales = useQuery(salesToReviewQuery(view))
  return (
    <>
      <div className="mb-3 flex items-center justify-between gap-3">
        <Select
          aria-label="View"
          className="max-w-72 flex-1"
          value={view.value}
          onChange={(event) => setView(findSaleView(event.target.value))}
        >
          {SALE_VIEWS.map(({ value, label }) => (
            <option key={value} value={value}>
              {label}
            </option>
          ))}
        </Select>
        <p role="status" className="min-w-18 shrink-0 text-end text-ink-faint text-sm">
          {sales.isSuccess && pluralize(sales.data.length, 'record')}
        </p>
      </div>
      <StaffList query={sales} keyOf={byId} empty="No sales in this view." limit={SALES_LIMIT}>
        {(sale) => <ReviewedSaleCard sale={sale} />}
      </StaffList>
    </>
  )
}
