import { useMutation } from '@tanstack/react-query'
import { CheckIcon } from 'lucide-react'
import { ActionButton } from '@/components/staff/ActionButton'
import { toast } from '@/lib/base/toast'
import { useRefreshListings } from '@/lib/listings/use-refresh-listings'
import { approveListing } from '@/lib/staff/moderation/moderation-queries'

/**
 * Stays busy until the listing is refetched: a second click before that would approve an outdated version,
 * and fail.
 */
export function ApproveButton({ listing }: { listing: { id: string; updated_at: string } }) {
  const refresh = useRefreshListings()
  const approval = useMutation({
    mutationFn: () => approveListing(listing),
    onSuccess: (status) => {
      if (status === null) {
        toast.error('This listing has changed since you saw it. Look at it again before you approve it.')
      } else {
        toast.success(
          'Approved',
          status === 'sold' ? { description: 'Its sale is on record, so it shows as sold.' } : {},
        )
      }
      return refresh()
    },
  })
  return (
    <ActionButton icon={CheckIcon} variant="main" busy={approval.isPending} onClick={() => approval.mutate()}>
      Approve
    </ActionButton>
  )
}
