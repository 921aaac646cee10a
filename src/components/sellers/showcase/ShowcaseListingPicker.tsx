/*
 * Lets a member add a showcase item from one of their listings. One query supplies the listings,
 * and a click passes the listing's id to the mutation, which calls `addFromListing`. `onAdded`
 * runs only after that has succeeded, so a failed addition leaves the parent as it was.
 */
import { useQuery } from '@tanstack/react-query'
import { QueryError } from '@/components/ui/query-error'
import { Skeleton } from '@/components/ui/skeleton'
import { thumbUrl } from '@/lib/base/images/image-urls'
import { findCover } from '@/lib/listings/listing-card-data'
import { addFromListing, showcaseSourcesQuery } from '@/lib/sellers/showcase/showcase-queries'
import { useShowcaseAddition } from '@/lib/sellers/showcase/use-showcase-change'

export function ShowcaseListingPicker({ userId, onAdded }: { userId: string; onAdded: () => void }) {
  const { data: listings, isPending, refetch } = useQuery(showcaseSourcesQuery(userId))
  // Both callbacks receive the id given to `mutate`. The hook supplies `row`, which is handed on
  // to `addFromListing` unchanged.
  const adding = useShowcaseAddition(
    userId,
    (listingId: string, row) => addFromListing(row, listingId, userId),
    (listingId) => listingId,
  )

  if (isPending) return <Skeleton className="h-48 rounded-md" />
  // Loading has ended without data. This is kept apart from an empty list, so that a failure
  // offers a retry instead of claiming there are no listings.
  if (!listings) return <QueryError compact onRetry={refetch} />
  if (listings.length === 0)
    return <p className="py-10 text-center text-ink-soft">No listings to pull from yet.</p>
  return (
    <ul className="grid grid-cols-1 gap-1">
      {listings.map(({ id, title, status, thumbnail_url, listing_images }) => {
        // The listing's own thumbnail comes first, then its cover image. Without a URL the frame
        // stays empty but keeps its size, so the titles stay aligned.
        const picture = thumbUrl(thumbnail_url ?? findCover(listing_images)?.image_url, 96)
        // One pending addition disables the buttons of all rows, so a second click can't start
        // another.
        return (
          <li key={id}>
            <button
              type="button"
              disabled={adding.isPending}
              onClick={() => adding.mutate(id, { onSuccess: onAdded })}
              className="flex w-full items-center gap-3 rounded-md p-1.5 text-left hover:bg-ink/9 disabled:opacity-50"
            >
              <span className="size-12 shrink-0 overflow-hidden rounded-sm bg-ink/8">
                {picture && <img src={picture} alt="" loading="lazy" className="size-full object-cover" />}
              </span>
              <span className="min-w-0">
                <span className="block truncate font-semibold text-md">{title}</span>
                <span className="block text-2xs text-ink-soft uppercase tracking-wide">
                  {status.replace('_', ' ')}
                </span>
              </span>
            </button>
          </li>
        )
      })}
    </ul>
  )
}
