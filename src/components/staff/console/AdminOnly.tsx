import { useNavigate } from '@tanstack/react-router'
import { type ReactNode, Suspense, useEffect } from 'react'
import { Spinner } from '@/components/ui/spinner'
import { useAuth } from '@/lib/accounts/auth/auth-context'

/** The gate of the pages below /admin that moderators may not open. Give it a lazy page, which only admins fetch. */
export function AdminOnly({ children }: { children: ReactNode }) {
  const { isAdmin, loading } = useAuth()
  const navigate = useNavigate()
  const isRefused = !loading && !isAdmin

  useEffect(() => {
    if (isRefused) void navigate({ to: '/', replace: true })
  }, [isRefused, navigate])

  if (isRefused) return null
  if (loading) return <Waiting />
  return <Suspense fallback={<Waiting />}>{children}</Suspense>
}

function Waiting() {
  return (
    <div className="py-24 text-center">
      <Spinner label="Loading…" />
    </div>
  )
}
