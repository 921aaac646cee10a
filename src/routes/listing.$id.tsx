import { createFileRoute } from '@tanstack/react-router'
import { ListingDetailPage } from '@/components/listings/page/ListingDetailPage'
import { ListingLoading } from '@/components/listings/page/ListingLoading'
import { loadListingHead } from '@/lib/listings/page/listing-head'

export const Route = createFileRoute('/listing/$id')({
  loader: ({ context, params }) => loadListingHead(context.queryClient, params.id),
  head: ({ loaderData }) => loaderData ?? {},
  component: ListingDetailPage,
  pendingComponent: ListingLoading,
  // On a slow connection, the placeholder shows that a tap has worked. On a fast one, the listing loads
  // before the placeholder appears.
  pendingMs: 200,
  pendingMinMs: 0,
})
