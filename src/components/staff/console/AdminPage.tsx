import { useNavigate } from '@tanstack/react-router'
import { lazy, Suspense, useEffect } from 'react'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { toast } from '@/lib/base/toast'

const AdminConsole = lazy(() => import('./AdminConsole').then((module) => ({ default: module.AdminConsole })))

/** The gate of the staff's pages. Nobody else's browser fetches what lies behind it. */
export function AdminPage() {
  const { isStaff, loading } = useAuth()
  const navigate = useNavigate()
  const isRefused = !loading && !isStaff

  useEffect(() => {
    if (!isRefused) return
    toast.error('Staff access required', { id: 'staff-access' })
    void navigate({ to: '/', replace: true })
  }, [isRefused, navigate])

  if (isRefused) return null
  if (loading) return <Waiting />
  return (
    <div data-fills-width>
      <Suspense fallback={<Waiting />}>
        <AdminConsole />
      </Suspense>
    </div>
  )
}

function Waiting() {
  return (
    <p role="status" className="py-24 text-center text-ink-soft">
      Checking permissions…
    </p>
  )
}
