/*
 * Joins a seller's feed with live changes and, for the seller, a composer above it.
 * `SellerUpdates` works out whose page it is and subscribes; `Feed` reads the list from the query
 * cache. The two meet in the query key, which the subscription names and the feed reads.
 */
import { useQuery } from '@tanstack/react-query'
import { MegaphoneIcon } from 'lucide-react'
import { EmptyState } from '@/components/ui/empty-state'
import { QueryError } from '@/components/ui/query-error'
import { Spinner } from '@/components/ui/spinner'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { useLiveChanges } from '@/lib/backend/use-live-changes'
import { sellerUpdatesQuery } from '@/lib/sellers/updates/update-queries'
import { UpdateCard } from './UpdateCard'
import { UpdateComposer } from './UpdateComposer'

type SellerUpdatesProps = {
  sellerId: string
  /** The update to which a notification links. */
  highlightUpdateId?: string | null
}

/** A seller's announcements, which update live. Sellers also write and delete their own here. */
export function SellerUpdates({ sellerId, highlightUpdateId }: SellerUpdatesProps) {
  // Signed-out visitors have no id, so this is false for them.
  const isOwn = useAuth().user?.id === sellerId
  // The topic and the filter both carry the seller's id, which limits the subscription to this
  // seller's rows. The key has to stay the one that `Feed` uses, or changes would not reach the
  // cards.
  useLiveChanges({
    topic: `seller-updates-${sellerId}`,
    sources: [{ table: 'seller_updates', filter: `seller_id=eq.${sellerId}` }],
    keys: [sellerUpdatesQuery(sellerId).queryKey],
  })
  return (
    <div className="grid grid-cols-1 gap-3">
      {isOwn && <UpdateComposer sellerId={sellerId} />}
      <Feed sellerId={sellerId} highlightUpdateId={highlightUpdateId} isOwn={isOwn} />
    </div>
  )
}

function Feed({ sellerId, highlightUpdateId, isOwn }: SellerUpdatesProps & { isOwn: boolean }) {
  const { data: updates, isPending, refetch } = useQuery(sellerUpdatesQuery(sellerId))
  if (isPending) {
    return (
      <p className="py-10 text-center">
        <Spinner label="Loading updates…" />
      </p>
    )
  }
  // Comes after the pending check, since data is missing then too. Here it means that the first
  // load failed. If a later refetch fails, the old data remains and the list stays up.
  if (!updates) return <QueryError onRetry={refetch} />
  if (updates.length === 0) {
    return (
      <EmptyState icon={MegaphoneIcon} title="No updates yet">
        {isOwn
          ? 'Post restocks, preorders, or live break announcements to keep followers in the loop.'
          : 'Follow this seller to be notified when they post updates.'}
      </EmptyState>
    )
  }
  // Screen readers announce cards that are added, but not ones that go.
  return (
    <div aria-live="polite" aria-relevant="additions" className="grid grid-cols-1 gap-2.5">
      {updates.map((row) => (
        <UpdateCard key={row.id} row={row} isOwn={isOwn} highlighted={row.id === highlightUpdateId} />
      ))}
    </div>
  )
}

export const ProfileUpdatesTab = ({ userId }: { userId: string }) => <SellerUpdates sellerId={userId} />
