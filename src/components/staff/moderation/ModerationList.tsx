import { useQuery } from '@tanstack/react-query'
import { byId, StaffList } from '@/components/staff/StaffList'
import {
  LIST_LIMIT,
  listingsToModerateQuery,
  type ModerationTab,
} from '@/lib/staff/moderation/moderation-queries'
import { ModerationCard } from './ModerationCard'

export function ModerationList({ tab }: { tab: ModerationTab }) {
  const listings = useQuery(listingsToModerateQuery(tab))
  return (
    <StaffList query={listings} keyOf={byId} empty="Nothing to review." limit={LIST_LIMIT}>
      {(listing) => <ModerationCard listing={listing} tab={tab} />}
    </StaffList>
  )
}
