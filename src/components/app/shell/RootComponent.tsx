import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { useEffect } from 'react'
import { AuthProvider } from '@/lib/accounts/auth/auth-context'
import { diagnostics } from '@/lib/app/diagnostics/diagnostics'
import { submitEarlyForm } from '@/lib/app/shell/early-submit'
import { Layout } from './Layout'

export function RootComponent({ queryClient }: { queryClient: QueryClient }) {
  useEffect(() => {
    diagnostics?.recordRootMount()
    return () => diagnostics?.recordRootUnmount()
  }, [])
  useEffect(submitEarlyForm, [])
  useEffect(() => {
    // Two frames: the first paint of the app must be done before the overlay goes.
    requestAnimationFrame(() => requestAnimationFrame(() => window.__holvaneHideBoot?.()))
  }, [])
  useEffect(() => {
    import('@/lib/catalogue/card-database/warm-up').then(
      ({ schedulePrefetchAllSetLists }) => schedulePrefetchAllSetLists(queryClient),
      // Without it the card databases only open a moment later.
      () => {},
    )
  }, [queryClient])
  return (
    <QueryClientProvider client={queryClient}>
      <AuthProvider>
        <Layout />
      </AuthProvider>
    </QueryClientProvider>
  )
}
