import { useAuth } from '@/lib/accounts/auth/auth-context'
import type { ListingRecord } from './listing-page-queries'

/**
 * Whether the listing is reserved for the signed-in member. Ignores case, because the seller typed the
 * username.
 */
export function useIsReservedForMe({ status, reserved_for_username }: ListingRecord): boolean {
  const { profile } = useAuth()
  return (
    status === 'reserved' && profile !== null && reserved_for_username?.toLowerCase() === profile.username
  )
}
