import { useQuery } from '@tanstack/react-query'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { sellerActivityQuery } from './seller-queries'

/** Who looks at a seller's page. `peerId` is their id when they are signed in and the page is somebody else's. */
export function useSellerViewer(sellerId: string) {
  const { user, loading } = useAuth()
  const isOwn = user?.id === sellerId
  return { isOwn, peerId: isOwn ? undefined : user?.id, isKnown: Boolean(user) || !loading }
}

/** Read in the browser only, once it is known who asks. */
export function useSellerActivity(sellerId: string) {
  const { user, loading } = useAuth()
  return useQuery({ ...sellerActivityQuery(sellerId, user?.id), enabled: Boolean(user) || !loading }).data
}
