/*
 * Lets staff work through breaker applications by status and decide on them. The chosen filter
 * picks both the query that fills the list and the set of buttons on each card. Pending
 * applications can be approved or rejected, approved ones suspended, and rejected or suspended
 * ones reinstated as approved. Typed review notes are looked up by application id, so the notes
 * box and the decision buttons of a card share one text.
 */
import { useQuery } from '@tanstack/react-query'
import { BadgeCheckIcon, CheckIcon, InboxIcon, RotateCcwIcon, ShieldOffIcon, XIcon } from 'lucide-react'
import { useState } from 'react'
import { ActionButton } from '@/components/staff/ActionButton'
import { IconTitle } from '@/components/staff/IconTitle'
import { ReviewNotesBox, useTypedNotes } from '@/components/staff/ReviewNotesBox'
import { CardRow } from '@/components/staff/StaffCard'
import { byId, StaffList } from '@/components/staff/StaffList'
import { StatusFilters } from '@/components/staff/StatusFilters'
import { Section } from '@/components/ui/section'
import { spellOut } from '@/lib/community/breaks/break-terms'
import {
  APPLICATION_STATUSES,
  type ApplicationStatus,
  accessRowQuery,
  applicationsQuery,
  decideApplication,
  type ReviewedApplication,
  setVerified,
} from '@/lib/community/breaks/breaker-admin-queries'
import { ApplicationCard } from './ApplicationCard'

type BreakerApplicationsPanelProps = {
  defaultFilter?: ApplicationStatus
  /**
   * Hides the badges and the buttons that change them, since the breakers page shows both in a list of its
   * own.
   */
  brief?: boolean
}

/**
 * The buttons follow the filter and not each row's own status, which relies on applicationsQuery
 * returning rows of the requested status. With brief set, an empty list names the filter, as in
 * "No pending applications."; otherwise it reads "No breaker applications."
 */
export function BreakerApplicationsPanel({
  defaultFilter = 'pending',
  brief = false,
}: BreakerApplicationsPanelProps) {
  // defaultFilter is just the starting value: changing the prop after the first render does not
  // move the filter.
  const [filter, setFilter] = useState(defaultFilter)
  // The query options depend on the filter, so choosing another status switches to another list.
  const applications = useQuery(applicationsQuery(filter))
  // Called once for the whole panel and not per card, because the cards come from a render
  // callback, where hooks can't be called.
  const notesOf = useTypedNotes()

  // Returns a function instead of deciding at once. The buttons below call decide while rendering,
  // so without the second arrow each render would send decisions. It also means the notes are
  // looked up when the button is pressed.
  const decide = (application: ReviewedApplication, status: ApplicationStatus) => () =>
    decideApplication(application, status, notesOf(application.id).text)

  return (
    <Section
      title={<IconTitle icon={InboxIcon}>{brief ? 'Applications' : 'Breaker Applications'}</IconTitle>}
      className="mt-0"
    >
      <StatusFilters
        statuses={APPLICATION_STATUSES}
        chosen={filter}
        onChoose={setFilter}
        labelOf={spellOut}
      />
      <StaffList
        query={applications}
        keyOf={byId}
        empty={`No ${brief ? filter : 'breaker'} applications.`}
        emptyIcon={InboxIcon}
      >
        {(application) => (
          <ApplicationCard application={application} brief={brief}>
            {filter === 'pending' && (
              <>
                <ReviewNotesBox
                  notes={notesOf(application.id)}
                  placeholder="Optional review notes (shown to applicant if rejected)"
                />
                <CardRow className="*:flex-1">
                  <ActionButton icon={CheckIcon} tone="good" action={decide(application, 'approved')}>
                    Approve
                  </ActionButton>
                  <ActionButton icon={XIcon} tone="danger" action={decide(application, 'rejected')}>
                    Reject
                  </ActionButton>
                </CardRow>
              </>
            )}
            {filter === 'approved' && (
              <CardRow className="*:grow">
                {!brief && <BadgeButton userId={application.user_id} />}
                <ActionButton icon={ShieldOffIcon} tone="danger" action={decide(application, 'suspended')}>
                  {brief ? 'Suspend breaker' : 'Suspend'}
                </ActionButton>
              </CardRow>
            )}
            {(filter === 'rejected' || filter === 'suspended') && (
              <ActionButton icon={RotateCcwIcon} action={decide(application, 'approved')}>
                Reinstate as approved
              </ActionButton>
            )}
          </ApplicationCard>
        )}
      </StaffList>
    </Section>
  )
}

/**
 * A component of its own so that each approved card can run its own access query, which the render
 * callback above could not do.
 */
function BadgeButton({ userId }: { userId: string }) {
  const { data: access, isPending } = useQuery(accessRowQuery(userId))
  // False both while the row is loading and when there is none. The button is therefore disabled
  // while pending: a press at that moment would send true for a breaker who may already be
  // verified.
  const isVerified = access?.verified ?? false
  // The action sends the opposite of the state shown, so the label and the value passed to
  // setVerified have to change together.
  return (
    <ActionButton
      icon={BadgeCheckIcon}
      variant={isVerified ? 'plain' : 'ghost'}
      disabled={isPending}
      action={() => setVerified(userId, !isVerified, 'Breaker badge updated')}
    >
      {isVerified ? 'Remove Verified' : 'Mark Verified'}
    </ActionButton>
  )
}
