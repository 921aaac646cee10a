import { createContext, use } from 'react'
import { lazyPart } from '@/components/ui/lazy-part'

const AdminVerifiedSales = lazyPart(
  () => import('@/components/deals/sales/AdminVerifiedSales'),
  'AdminVerifiedSales',
)

/**
 * The view that the moderation queue last opened, and how often it has opened one. Each time, the tab
 * switches to that view, even if staff have chosen another in the meantime.
 */
export const NO_SALES_FILTER = { view: '', jumps: 0 }

export const SalesFilterContext = createContext(NO_SALES_FILTER)

export function SalesTab() {
  const { view, jumps } = use(SalesFilterContext)
  return <AdminVerifiedSales key={jumps} initialFilter={view} />
}
