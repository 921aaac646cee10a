/*
 * Turns the share data of one listing into head tags inside the loader, then renders
 * `ShareRedirect`.
 */
import { createFileRoute } from '@tanstack/react-router'
import { ShareRedirect } from '@/components/listings/page/ShareRedirect'
import { loadListingShare, shareHead } from '@/lib/listings/page/share-preview'

export const Route = createFileRoute('/share/listing/$id')({
  loader: async ({ params }) => shareHead(await loadListingShare(params.id)),
  // Falls back to no tags if the loader gave nothing.
  head: ({ loaderData }) => loaderData ?? {},
  component: ShareRedirect,
})
