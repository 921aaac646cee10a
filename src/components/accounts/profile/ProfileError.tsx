import { QueryError } from '@/components/ui/query-error'
import { useAuth } from '@/lib/accounts/auth/auth-context'

/** For a page that can't be shown without the member's own profile. */
export function ProfileError() {
  const { refreshProfile } = useAuth()
  // Still without a connection, the box just stays.
  const retry = () => refreshProfile().catch(() => {})
  return <QueryError message="Unable to load your profile. Please try again." onRetry={retry} />
}
