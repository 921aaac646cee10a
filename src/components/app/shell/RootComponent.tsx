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
    // Waits two frames, so that the app's first paint is done before the boot overlay disappears.
    requestAnimationFrame(() => requestAnimationFrame(() => window.__holvaneHideBoot?.()))
  }, [])
  useEffect(() => {
    import('@/lib/catalogue/card-database/warm-up').then(
      ({ schedulePrefetchAllSetLists }) => schedulePrefetchAllSetLists(queryClient),
      // If the prefetch fails, the card databases just take a moment longer to open.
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
