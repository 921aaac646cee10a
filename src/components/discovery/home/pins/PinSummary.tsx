/*
 * Lays out the summary that pinned rows and search results share, leaving the button to the caller
 * through children. Without a thumbnail the picture's box is dropped too, and the text moves to
 * the left.
 */
import type { ReactNode } from 'react'
import { SmartImage } from '@/components/ui/images/SmartImage'
import { formatPrice } from '@/lib/base/format-price'
import type { PinnedListing } from '@/lib/discovery/home/pins/pin-queries'

/** A listing in one row, with its button at the end. */
export function PinSummary({ listing, children }: { listing: PinnedListing; children: ReactNode }) {
  // Leaves out missing parts before joining, so a grade of 10 without a company gives "10" and no
  // stray space. If both are missing the result is an empty string, which also suppresses the
  // separator dot below.
  const grade = [listing.grading_company, listing.grade].filter(Boolean).join(' ')
  return (
    <div className="flex items-center gap-3">
      {listing.thumbnail_url && (
        <span className="size-12 shrink-0">
          <SmartImage src={listing.thumbnail_url} width={96} sizes="48px" rounded="rounded-sm" />
        </span>
      )}
      <div className="min-w-0 flex-1">
        <h3 className="truncate text-md">{listing.title}</h3>
        <p className="text-ink-soft text-sm">
          {formatPrice(listing.price)} · {listing.category}
          {grade && ` · ${grade}`}
        </p>
      </div>
      {children}
    </div>
  )
}
