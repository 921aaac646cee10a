import { useNavigate } from '@tanstack/react-router'
import { holdsInput } from '@/lib/base/entered-input'
import { useAuth } from './auth-context'
import { askToSignIn } from './sign-in-request'

/**
 * For a button that acts in an account's name: gives the user's id, or leads a visitor to sign-in and back to `path`.
 * Whoever has entered something signs in above the page, and presses the button again.
 */
export function useSignInGate(path?: string): () => string | null {
  const { user, loading } = useAuth()
  const navigate = useNavigate()
  return () => {
    if (user) return user.id
    // Until the stored session was read, nobody is known to be a visitor.
    if (loading) return null
    if (holdsInput()) void askToSignIn()
    else void navigate({ to: '/login', search: { redirect: path } })
    return null
  }
}
