/*
 * Connects `/sale-confirmation/$id` to the sale confirmation page, with a title that omits the id.
 */
import { createFileRoute } from '@tanstack/react-router'
import { SaleConfirmationPage } from '@/components/deals/sales/SaleConfirmationPage'

export const Route = createFileRoute('/sale-confirmation/$id')({
  head: () => ({ meta: [{ title: 'Confirm Sale — Holvane' }] }),
  component: SaleConfirmationPage,
})
