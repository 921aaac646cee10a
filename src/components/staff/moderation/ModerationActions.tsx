import { useNavigate } from '@tanstack/react-router'
import { BadgeDollarSignIcon, FlagIcon, FlameIcon, SparklesIcon, Trash2Icon } from 'lucide-react'
import { ActionButton } from '@/components/staff/ActionButton'
import { DialogHost } from '@/components/staff/dialog-host'
import { NotesDialog } from '@/components/staff/NotesDialog'
import { Section } from '@/components/ui/section'
import { useAuth } from '@/lib/accounts/auth/auth-context'
import { usePageSignal } from '@/lib/app/router/use-page-signal'
import { moderate, removeListing, saveNotes } from '@/lib/staff/moderation/moderation-actions'
import type { AdminListing } from '@/lib/staff/moderation/moderation-queries'
import type { BackTarget } from '@/lib/staff/moderation/return-map'
import { useStaffAction } from '@/lib/staff/staff-action'
import { ApproveButton } from './ApproveButton'
import { RejectListingDialog } from './RejectListingDialog'
import { StrikeButton } from './StrikeButton'

/** All actions that staff have for the open listing; some are only for admins. */
export function ModerationActions({ listing, back }: { listing: AdminListing; back: BackTarget }) {
  const { isAdmin } = useAuth()
  const { run } = useStaffAction()
  const { status, is_suspicious } = listing
  return (
    <Section title="Moderation actions">
      <DialogHost key={listing.id}>
        <div className="flex flex-wrap gap-2">
          {status !== 'approved' && <ApproveButton listing={listing} />}
          {status !== 'rejected' && <RejectListingDialog listing={listing} />}
          {status !== 'sold' && (
            <ActionButton
              icon={BadgeDollarSignIcon}
              action={() => moderate(listing, { status: 'sold' }, 'Marked sold')}
            >
              Mark sold
            </ActionButton>
          )}
          <ActionButton
            icon={FlagIcon}
            action={() =>
              moderate(listing, { is_suspicious: !is_suspicious }, is_suspicious ? 'Unflagged' : 'Flagged')
            }
          >
            {is_suspicious ? 'Dismiss flag' : 'Flag'}
          </ActionButton>
          <NotesDialog
            list="admin-listing-detail"
            title="Moderation notes"
            notes={listing.admin_notes}
            onSave={(notes) => run(saveNotes(listing, notes))}
          />
          {isAdmin && <AdminActions listing={listing} back={back} />}
        </div>
      </DialogHost>
    </Section>
  )
}

function AdminActions({ listing, back }: { listing: AdminListing; back: BackTarget }) {
  const { run, isOutdated } = useStaffAction()
  const navigate = useNavigate()
  const pageSignal = usePageSignal()
  const { is_featured, is_trending } = listing

  async function removeAndLeave() {
    const signal = pageSignal()
    const question = 'Delete this listing permanently? This cannot be undone.'
    const isRemoved = await run(removeListing(listing.id, question, 'Listing deleted'))
    if (isRemoved && !signal.aborted) await navigate({ to: '/admin', search: { tab: back.tab } })
  }

  return (
    <>
      <StrikeButton sellerId={listing.seller_id} listingId={listing.id} success="Strike added" tone="danger">
        Strike seller
      </StrikeButton>
      <ActionButton icon={Trash2Icon} tone="danger" busy={isOutdated} onClick={removeAndLeave}>
        Remove
      </ActionButton>
      <div className="mt-1 flex w-full flex-wrap gap-2 border-line border-t pt-3">
        <ActionButton
          icon={SparklesIcon}
          tone={is_featured ? 'gold' : undefined}
          action={() =>
            moderate(listing, { is_featured: !is_featured }, is_featured ? 'Unfeatured' : 'Featured')
          }
        >
          {is_featured ? 'Unfeature' : 'Feature'}
        </ActionButton>
        <ActionButton
          icon={FlameIcon}
          tone={is_trending ? 'warn' : undefined}
          action={() =>
            moderate(listing, { is_trending: !is_trending }, is_trending ? 'Untrend' : 'Trending')
          }
        >
          {is_trending ? 'Untrend' : 'Trending'}
        </ActionButton>
      </div>
    </>
  )
}
