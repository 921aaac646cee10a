import { QueryError } from '@/components/ui/query-error'
import { useAuth } from '@/lib/accounts/auth/auth-context'

/** Shown instead of a page when the member's own profile couldn't be loaded. */
export function ProfileError() {
  const { refreshProfile } = useAuth()
  // If the retry fails, too, the error message simply stays.
  const retry = () => refreshProfile().catch(() => {})
  return <QueryError message="Unable to load your profile. Please try again." onRetry={retry} />
}
