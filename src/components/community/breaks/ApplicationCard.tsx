/*
 * Draws one breaker application as a staff card: who applied, where they stream, the links to look
 * at, the bio and any earlier review notes. It keeps no state and sends nothing itself. The parent
 * passes in the row and supplies the decision buttons as children, which land at the bottom of the
 * card. Optional columns drop out of the markup when they are empty, so a sparse application gives
 * a shorter card.
 */
import type { ReactNode } from 'react'
import { ExternalLink } from '@/components/staff/ExternalLink'
import { LocalTime } from '@/components/staff/LocalTime'
import { CardRow, StaffCard } from '@/components/staff/StaffCard'
import { Avatar } from '@/components/ui/avatar'
import { Badge } from '@/components/ui/badge'
import { spellOut } from '@/lib/community/breaks/break-terms'
import type { ReviewedApplication } from '@/lib/community/breaks/breaker-admin-queries'
import { displayNameOf } from '@/lib/staff/display-name-of'
import { BreakerProfileBadge } from './BreakerProfileBadge'

type ApplicationCardProps = {
  application: ReviewedApplication
  /** Omits the badge and the date. */
  brief: boolean
  /** The buttons for the decision. */
  children: ReactNode
}

/**
 * The badge needs both a full card and the status approved. Review notes stay hidden while the
 * status is pending.
 */
export function ApplicationCard({ application, brief, children }: ApplicationCardProps) {
  // A follower count of 0 is left out just like null. The ternary further down matters, because
  // React would print a bare 0 if the count were joined to its text with &&.
  const { profile, status, follower_count } = application
  // The member's own name, for the avatar and the small line. The heading uses breaker_name from
  // the application instead.
  const name = displayNameOf(profile, application.user_id)
  return (
    <StaffCard label={application.breaker_name}>
      <div className="flex items-start gap-3">
        <Avatar name={name} src={profile?.avatar_url} />
        <div className="min-w-0 flex-1">
          <CardRow className="gap-y-0.5">
            <h3>{application.breaker_name}</h3>
            {!brief && status === 'approved' && (
              <BreakerProfileBadge userId={application.user_id} size="xs" />
            )}
          </CardRow>
          <p className="text-ink-faint text-sm">
            {name}
            {profile?.username && ` · @${profile.username}`}
            {!brief && (
              <>
                {' '}
                · <LocalTime at={application.created_at} dateOnly />
              </>
            )}
          </p>
        </div>
        <Badge className="shrink-0">{spellOut(application.platform)}</Badge>
      </div>
      <ExternalLink address={application.profile_url} />
      {application.sample_url && <ExternalLink prefix="Sample: " address={application.sample_url} />}
      <p className="text-ink-soft text-sm">
        Games: {application.games.map(spellOut).join(', ') || '—'}
        {follower_count ? ` · ${follower_count.toLocaleString()} followers` : null}
      </p>
      <p className="whitespace-pre-line">{application.bio}</p>
      {application.review_notes && status !== 'pending' && (
        <p className="whitespace-pre-line text-ink-soft text-sm">Review notes: {application.review_notes}</p>
      )}
      {children}
    </StaffCard>
  )
}
