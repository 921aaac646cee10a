/*
 * Renders one application for review: who applied, buttons for the uploaded documents, the earlier
 * notes, a box for new notes and the decision buttons. Documents are opened by the parent through
 * onView. A decision sends the application, the new status and the text of the notes box to
 * decideVerification.
 */
import {
  CheckIcon,
  IdCardIcon,
  QrCodeIcon,
  RotateCcwIcon,
  ScanFaceIcon,
  ShieldOffIcon,
  XIcon,
} from 'lucide-react'
import type { ReactNode } from 'react'
import { ActionButton } from '@/components/staff/ActionButton'
import { ExternalLink } from '@/components/staff/ExternalLink'
import { LocalTime } from '@/components/staff/LocalTime'
import { ReviewNotesBox, type TypedNotes } from '@/components/staff/ReviewNotesBox'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { Badge } from '@/components/ui/badge'
import {
  decideVerification,
  type ReviewedVerification,
} from '@/lib/sellers/verification/verification-review-queries'

/**
 * The buttons appear in this order. The literal types from "as const" let each status be passed on
 * as a status and not as a plain string, and tone is written out even when undefined so that every
 * entry can be destructured alike.
 */
const DECISIONS = [
  { status: 'approved', label: 'Approve', icon: CheckIcon, tone: 'good' },
  { status: 'rejected', label: 'Reject', icon: XIcon, tone: 'danger' },
  { status: 'suspended', label: 'Suspend', icon: ShieldOffIcon, tone: undefined },
  { status: 'pending', label: 'Request re-review', icon: RotateCcwIcon, tone: undefined },
] as const

type VerificationCardProps = {
  verification: ReviewedVerification
  /**
   * The notes box and the decision buttons share this object, so what is typed in the box is what
   * goes out with the decision.
   */
  notes: TypedNotes
  onView: (path: string, label: string) => void
}

export function VerificationCard({ verification, notes, onView }: VerificationCardProps) {
  // As a constant of its own, gcash_qr_url keeps its narrowed type inside the onClick closure
  // below; a property read from verification would lose it there.
  const { profile, gcash_qr_url } = verification
  const name = profile?.display_name ?? 'Unknown'
  // Leaves out the decision that would repeat the current status, except for pending, which always
  // stays. An approved application offers Reject, Suspend and Request re-review, while a pending
  // one offers all four.
  const decisions = DECISIONS.filter(({ status }) => status === 'pending' || status !== verification.status)
  return (
    <StaffCard label={name}>
      <CardRow className="items-start justify-between">
        <div>
          <h3>
            {name} <span className="font-normal font-sans text-ink-faint text-sm">@{profile?.username}</span>
          </h3>
          <p className="text-ink-faint text-xs">
            Submitted <LocalTime at={verification.created_at} />
          </p>
        </div>
        <Badge className="uppercase">{verification.id_type}</Badge>
      </CardRow>
      <CardRow>
        <ActionButton
          icon={IdCardIcon}
          variant="ghost"
          onClick={() => onView(verification.government_id_url, 'Government ID')}
        >
          View ID
        </ActionButton>
        <ActionButton
          icon={ScanFaceIcon}
          variant="ghost"
          onClick={() => onView(verification.selfie_url, 'Selfie with ID')}
        >
          View Selfie
        </ActionButton>
        {gcash_qr_url && (
          <ActionButton icon={QrCodeIcon} variant="ghost" onClick={() => onView(gcash_qr_url, 'GCash QR')}>
            View GCash QR
          </ActionButton>
        )}
      </CardRow>
      <dl className="grid grid-cols-1 gap-2 sm:grid-cols-2">
        <InfoBox term="Social">
          <ExternalLink address={verification.social_link} />
        </InfoBox>
        <InfoBox term="GCash">{gcash_qr_url ? 'QR uploaded' : verification.gcash_reference || '—'}</InfoBox>
      </dl>
      {verification.review_notes && (
        <p className="whitespace-pre-line text-ink-soft">
          <b className="font-semibold">Previous notes:</b> {verification.review_notes}
        </p>
      )}
      <ReviewNotesBox
        notes={notes}
        placeholder="Moderation notes (visible to reviewers; sent to user on reject)"
      />
      <CardRow>
        {decisions.map(({ status, label, icon, tone }) => (
          <ActionButton
            key={status}
            icon={icon}
            tone={tone}
            action={() => decideVerification(verification, status, notes.text)}
          >
            {label}
          </ActionButton>
        ))}
      </CardRow>
    </StaffCard>
  )
}

/**
 * The div around the pair is valid HTML only directly inside a dl, so this has to be rendered in
 * one.
 */
function InfoBox({ term, children }: { term: string; children: ReactNode }) {
  return (
    <div className="rounded-sm bg-ground px-3 py-2">
      <dt className="text-2xs text-ink-faint">{term}</dt>
      <dd>{children}</dd>
    </div>
  )
}
