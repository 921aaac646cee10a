import { createFileRoute } from '@tanstack/react-router'
import { GundamDbPage } from '@/components/catalogue/gundam/GundamDbPage'
import { readOnServer } from '@/lib/app/router/read-on-server'
import { gundamHead } from '@/lib/catalogue/gundam/gundam-head'
import { gundamSetsQuery } from '@/lib/catalogue/gundam/gundam-queries'

export const Route = createFileRoute('/gundam-db/')({
  loaderDeps: ({ search: { tab } }) => ({ tab }),
  loader: ({ context: { queryClient }, deps }) =>
    readOnServer(() => (deps.tab === 'search' ? [] : [queryClient.prefetchQuery(gundamSetsQuery())])),
  head: gundamHead,
  component: GundamDbPage,
})
