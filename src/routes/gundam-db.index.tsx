/*
 * Serves the Gundam hub at `/gundam-db`.
 */
import { createFileRoute } from '@tanstack/react-router'
import { GundamDbPage } from '@/components/catalogue/gundam/GundamDbPage'
import { prefetchOnServer } from '@/lib/app/router/prefetch-on-server'
import { gundamHead } from '@/lib/catalogue/gundam/gundam-head'
import { gundamSetsQuery } from '@/lib/catalogue/gundam/gundam-queries'

export const Route = createFileRoute('/gundam-db/')({
  // `tab` is validated by the parent route. The set list is prefetched for 'sets' and for a URL
  // without a tab, while 'search' asks for nothing.
  loaderDeps: ({ search: { tab } }) => ({ tab }),
  loader: ({ context: { queryClient }, deps }) =>
    prefetchOnServer(() => (deps.tab === 'search' ? [] : [queryClient.prefetchQuery(gundamSetsQuery())])),
  head: gundamHead,
  component: GundamDbPage,
})
