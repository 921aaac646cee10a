import { useNavigate } from '@tanstack/react-router'
import { useAuth } from './auth-context'

/** For a button that acts in an account's name: gives the user's id, or leads a visitor to sign-in and back to `path`. */
export function useSignInGate(path?: string): () => string | null {
  const { user, loading } = useAuth()
  const navigate = useNavigate()
  return () => {
    if (user) return user.id
    // Until the stored session was read, nobody is known to be a visitor.
    if (!loading) void navigate({ to: '/login', search: { redirect: path } })
    return null
  }
}
