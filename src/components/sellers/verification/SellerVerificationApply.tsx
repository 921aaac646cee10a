/*
 * Lets a member follow an identity check and apply for one. The latest application determines the
 * badge, the notice and the next step; the one piece of local state is whether the form has been
 * asked for. `NextStep` turns that on, and the form turns it off when it finishes or is cancelled.
 * The form refetches the application before it closes, so the new status is there when this view
 * returns.
 */
import { useQuery } from '@tanstack/react-query'
import { BadgeCheckIcon } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Button } from '@/components/ui/button'
import { Panel } from '@/components/ui/panel'
import { QueryError } from '@/components/ui/query-error'
import type { Tables } from '@/lib/backend/database-types'
import { formatShortDate } from '@/lib/base/format-date'
import { latestApplicationQuery } from '@/lib/sellers/verification/verification-queries'
import { ApplyForm } from './ApplyForm'

type Application = Tables<'seller_verifications'>

/**
 * A status without an entry gives `undefined`, the same tone as for a member who hasn't applied.
 */
const TONES: Record<string, 'warn' | 'good' | 'bad'> = {
  pending: 'warn',
  approved: 'good',
  rejected: 'bad',
  suspended: 'warn',
}

/** The status of a member's identity check, and the form to apply for it. */
export function SellerVerificationApply({ userId }: { userId: string }) {
  const { data: latest, isPending, refetch } = useQuery(latestApplicationQuery(userId))
  const [isApplying, setIsApplying] = useState(false)
  if (isPending) return null
  // `undefined` means that loading failed, while `null` means that the member has never applied. A
  // looser test such as `!latest` would show new members an error instead of the way to apply.
  if (latest === undefined)
    return (
      <QueryError compact message="Unable to load your verification. Please try again." onRetry={refetch} />
    )

  const close = () => setIsApplying(false)
  // A pending application rules out the form even while `isApplying` is true. That happens after a
  // submission, between the refetch and `close`. With no application the status is `undefined`, so
  // the form may open.
  return (
    <Panel asChild className="grid grid-cols-1 gap-3 p-4">
      <section aria-label="Verification">
        <div>
          <div className="flex items-center gap-2">
            <BadgeCheckIcon aria-hidden className="size-5 text-gold" />
            <h2 className="flex-1">Verified</h2>
            <Badge tone={latest ? TONES[latest.status] : undefined} className="uppercase tracking-wide">
              {latest?.status ?? 'Not applied'}
            </Badge>
          </div>
          <p className="mt-1.5 text-ink-soft text-sm">
            Voluntary identity check that adds a Verified badge to your profile, listings, auctions, and bids.
          </p>
        </div>
        {latest && <Notice application={latest} />}
        {isApplying && latest?.status !== 'pending' ? (
          <ApplyForm userId={userId} onDone={close} onCancel={close} />
        ) : (
          <>
            <NextStep application={latest} onApply={() => setIsApplying(true)} />
            <p className="text-ink-faint text-xs">
              Your documents are private and only reviewed by Holvane admins.
            </p>
          </>
        )}
      </section>
    </Panel>
  )
}

/**
 * A rejection is explained only if the reviewer left notes; without them it falls through to the
 * next check and shows nothing. A suspension always gets its message, with the notes added if
 * there are any. Pending and approved applications have no notice.
 */
function Notice({ application: { status, review_notes: notes } }: { application: Application }) {
  const noticeClass = 'wrap-anywhere rounded-sm p-3 text-md'
  if (status === 'rejected' && notes) {
    return (
      <p className={`${noticeClass} bg-bad/13`}>
        <strong>Reviewer notes:</strong> {notes}
      </p>
    )
  }
  if (status !== 'suspended') return null
  return (
    <div className={`${noticeClass} bg-warn/13`}>
      <p>Your verification was suspended. Re-apply with updated documents.</p>
      {notes && (
        <p className="mt-1">
          <strong>Notes:</strong> {notes}
        </p>
      )}
    </div>
  )
}

/**
 * Pending and approved return early, so neither offers a button. What remains is a first
 * application, where `application` is `null`, or another attempt after a status such as rejected
 * or suspended; the label tells these apart.
 */
function NextStep({ application, onApply }: { application: Application | null; onApply: () => void }) {
  if (application?.status === 'pending') {
    return <p className="text-md">Submitted {formatShortDate(application.created_at)} — under review.</p>
  }
  // The review date may be missing. React prints nothing for `null`, so the line is then just
  // "Approved."
  if (application?.status === 'approved') {
    return (
      <p className="text-md">
        Approved{application.reviewed_at && ` ${formatShortDate(application.reviewed_at)}`}.
      </p>
    )
  }
  return (
    <Button variant="ghost" onClick={onApply}>
      {application ? 'Re-apply for Verified' : 'Get Verified'}
    </Button>
  )
}
