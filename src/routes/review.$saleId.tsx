/*
 * Connects `/review/$saleId` to the review page for one sale.
 */
import { createFileRoute } from '@tanstack/react-router'
import { ReviewPage } from '@/components/deals/reviews/ReviewPage'

export const Route = createFileRoute('/review/$saleId')({ component: ReviewPage })
