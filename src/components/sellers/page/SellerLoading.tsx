/*
 * Shows grey blocks in place of a seller's page, with a hidden text that tells screen readers it
 * is loading.
 */
import { Skeleton } from '@/components/ui/skeleton'

export function SellerLoading() {
  return (
    <div role="status" className="grid gap-4">
      <span className="sr-only">Loading…</span>
      <Skeleton className="h-60 rounded-lg" />
      <Skeleton className="h-48 rounded-md" />
      <Skeleton className="h-40 rounded-md" />
    </div>
  )
}
