import { createFileRoute } from '@tanstack/react-router'
import { ShareRedirect } from '@/components/listings/page/ShareRedirect'
import { listingShareHead, loadListingShare } from '@/lib/listings/page/share-preview'

export const Route = createFileRoute('/share/listing/$id')({
  loader: async ({ params }) => listingShareHead(await loadListingShare(params.id)),
  head: ({ loaderData }) => loaderData ?? {},
  component: ShareRedirect,
})
