/*
 * Serves a seller's page, whose head tags are prepared by the loader. The loading screen appears
 * only once loading has taken 200 ms, and it has no minimum display time.
 */
import { createFileRoute } from '@tanstack/react-router'
import { SellerLoading } from '@/components/sellers/page/SellerLoading'
import { SellerPage } from '@/components/sellers/page/SellerPage'
import { readChoice, readText } from '@/lib/app/router/search-values'
import { loadSellerHead } from '@/lib/sellers/page/seller-head'

const TABS = ['updates', 'reviews', 'showcase'] as const

export const Route = createFileRoute('/seller/$id')({
  validateSearch: (search): { tab?: (typeof TABS)[number]; update?: string } => ({
    tab: readChoice(search.tab, TABS),
    update: readText(search.update),
  }),
  loader: ({ context, params }) => loadSellerHead(context.queryClient, params.id),
  // `loaderData` is undefined while there is no loader result, so an empty head takes its place.
  head: ({ loaderData }) => loaderData ?? {},
  component: SellerPage,
  pendingComponent: SellerLoading,
  pendingMs: 200,
  pendingMinMs: 0,
})
