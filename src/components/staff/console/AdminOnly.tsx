import { useNavigate } from '@tanstack/react-router'
import { type ReactNode, Suspense, useEffect } from 'react'
import { Spinner } from '@/components/ui/spinner'
import { useAuth } from '@/lib/accounts/auth/auth-context'

/** Keeps moderators out of some pages under /admin. Pass a lazy page, so that only admins load its code. */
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
