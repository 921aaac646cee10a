import { useQuery } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { sellerActivityQuery } from './seller-queries'

/** The viewer of a seller's page. `peerId` is their id, if they are signed in and not the seller. */
export function useSellerViewer(sellerId: string) {
  const { user, loading } = useAuth()
  const isOwn = user?.id === sellerId
  return { isOwn, peerId: isOwn ? undefined : user?.id, isKnown: Boolean(user) || !loading }
}

/** The seller's activity. It is read only in the browser, after the viewer's session has loaded. */
export function useSellerActivity(sellerId: string) {
  const { user, loading } = useAuth()
  return useQuery({ ...sellerActivityQuery(sellerId, user?.id), enabled: Boolean(user) || !loading }).data
}
