/*
 * Shows staff the seller applications of one status at a time and opens their uploaded documents.
 * The chosen status goes into the query, and StaffList turns the result into one VerificationCard
 * per application. A card's view buttons call back into openDocument, which signs the path and
 * stores the link, and that stored link is what mounts the viewer.
 */
import { useQuery } from '@tanstack/react-query'
import { InboxIcon, ShieldCheckIcon } from 'lucide-react'
import { useState } from 'react'
import { IconTitle } from '@/components/staff/IconTitle'
import { useTypedNotes } from '@/components/staff/ReviewNotesBox'
import { byId, StaffList } from '@/components/staff/StaffList'
import { StatusFilters } from '@/components/staff/StatusFilters'
import { Section } from '@/components/ui/section'
import { toast } from '@/lib/base/toast'
import {
  signDocumentLink,
  VERIFICATION_STATUSES,
  type VerificationStatus,
  verificationsQuery,
} from '@/lib/sellers/verification/verification-review-queries'
import { DocumentViewer, type OpenDocument } from './DocumentViewer'
import { VerificationCard } from './VerificationCard'

export function SellerVerificationsPanel({
  defaultFilter = 'pending',
}: {
  defaultFilter?: VerificationStatus
}) {
  // The prop only seeds the state, so a later change of defaultFilter does not move the filter.
  const [filter, setFilter] = useState(defaultFilter)
  const [shown, setShown] = useState<OpenDocument | null>(null)
  const verifications = useQuery(verificationsQuery(filter))
  const notesOf = useTypedNotes()

  async function openDocument(path: string, label: string) {
    try {
      // The state is set only once the link is signed. If signing fails, whatever was shown before
      // stays and a toast carries the message.
      setShown({ label, link: await signDocumentLink(path) })
    } catch (error) {
      toast.error((error as Error).message)
    }
  }

  return (
    <Section title={<IconTitle icon={ShieldCheckIcon}>Verified Applications</IconTitle>} className="mt-0">
      <StatusFilters statuses={VERIFICATION_STATUSES} chosen={filter} onChoose={setFilter} />
      <StaffList
        query={verifications}
        keyOf={byId}
        empty={`No ${filter} applications.`}
        emptyIcon={InboxIcon}
      >
        {(verification) => (
          <VerificationCard
            verification={verification}
            notes={notesOf(verification.id)}
            onView={openDocument}
          />
        )}
      </StaffList>
      {shown && <DocumentViewer {...shown} onClose={() => setShown(null)} />}
    </Section>
  )
}
