import { Navigate } from '@tanstack/react-router'
import type { ReactNode } from 'react'
import { Placeholders } from '@/components/ui/placeholders'
import { useAuth } from '@/lib/accounts/auth/auth-context'

type SignedInOnlyProps = {
  /** The page to open after signing in. */
  redirect?: string
  children: (userId: string) => ReactNode
}

/** A page for members. Visitors are redirected to the sign-in page. */
export function SignedInOnly({ redirect, children }: SignedInOnlyProps) {
  const { user, loading } = useAuth()
  if (user) return children(user.id)
  if (loading) return <Placeholders count={1} className="h-96" />
  return <Navigate to="/login" search={{ redirect }} replace />
}
