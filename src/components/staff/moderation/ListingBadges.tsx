import { EyeIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Badge } from '@/components/ui/badge'
import type { ModeratedListing } from '@/lib/staff/moderation/moderation-queries'

type ListingBadgesProps = {
  listing: Pick<
    ModeratedListing,
    | 'status'
    | 'is_featured'
    | 'is_trending'
    | 'is_suspicious'
    | 'is_duplicate_of'
    | 'view_count'
    | 'auto_flagged_reasons'
  >
  /** More badges, between the marks and the number of views. */
  children?: ReactNode
}

/** A listing's status, and marks such as "Featured" or "Flagged". */
export function ListingBadges({ listing, children }: ListingBadgesProps) {
  return (
    <div className="flex flex-wrap items-center gap-1.5">
      <Badge tone={STATUS_TONES[listing.status]}>{listing.status}</Badge>
      {listing.is_featured && <Badge tone="gold">Featured</Badge>}
      {listing.is_trending && <Badge tone="warn">Trending</Badge>}
      {listing.is_suspicious && <Badge tone="bad">⚠ Flagged</Badge>}
      {listing.is_duplicate_of && <Badge tone="bad">Duplicate</Badge>}
      {children}
      {listing.auto_flagged_reasons?.map((reason) => (
        <Badge key={reason} tone="bad">
          {reason}
        </Badge>
      ))}
      <span className="ml-auto flex items-center gap-1 text-2xs text-ink-faint tabular-nums">
        <EyeIcon aria-hidden className="size-3.5" />
        {listing.view_count}
        <span className="sr-only"> views</span>
      </span>
    </div>
  )
}

const STATUS_TONES: Record<string, 'good' | 'info' | 'bad' | undefined> = {
  approved: 'good',
  pending: 'info',
  needs_review: 'info',
  rejected: 'bad',
}
