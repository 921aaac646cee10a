/*
 * Loads the share data for the id and turns it into head tags, then renders `LFShareRedirect`.
 */
import { createFileRoute } from '@tanstack/react-router'
import { LFShareRedirect } from '@/components/community/lf/LFShareRedirect'
import { lfShareHead, loadLfShare } from '@/lib/community/lf/lf-share'

export const Route = createFileRoute('/share/lf/$id')({
  loader: async ({ params }) => lfShareHead(await loadLfShare(params.id)),
  // Without a loader result the head stays empty.
  head: ({ loaderData }) => loaderData ?? {},
  component: LFShareRedirect,
})
