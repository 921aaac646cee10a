import { createContext, use } from 'react'
import { lazyPart } from '@/components/ui/lazy-part'

const AdminVerifiedSales = lazyPart(
  () => import('@/components/deals/sales/AdminVerifiedSales'),
  'AdminVerifiedSales',
)

/**
 * The view that the moderation queue last opened, and how often it opened one: each time, the tab starts with
 * that view again, whatever was chosen since.
 */
export const NO_SALES_FILTER = { view: '', jumps: 0 }

export const SalesFilterContext = createContext(NO_SALES_FILTER)

export function SalesTab() {
  const { view, jumps } = use(SalesFilterContext)
  return <AdminVerifiedSales key={jumps} initialFilter={view} />
}
