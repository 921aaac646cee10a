/*
 * Turns one LF post into a grid of linked cards for listings that may suit it. The post goes into
 * a query, and what comes back is drawn as it is, with no further filtering or sorting here. While
 * there is nothing to show, the whole section, heading included, stays out of the page.
 */
import { useQuery } from '@tanstack/react-query'
import { Link } from '@tanstack/react-router'
import { TargetIcon } from 'lucide-react'
import { SmartImage } from '@/components/ui/images/SmartImage'
import { Panel } from '@/components/ui/panel'
import { Section } from '@/components/ui/section'
import { formatPrice } from '@/lib/base/format-price'
import type { LfPost } from '@/lib/community/lf/lf-post'
import { matchingListingsQuery } from '@/lib/community/lf/lf-post-queries'
import { findCover } from '@/lib/listings/listing-card-data'

export function MatchingListings({ post }: { post: LfPost }) {
  // The default stands in while the query has no data, so loading, a failed first load and an
  // empty result all end at the check below.
  const { data: listings = [] } = useQuery(matchingListingsQuery(post))
  if (listings.length === 0) return null
  // A card shows its `thumbnail_url`. When that is null, it shows the cover found among the
  // listing's images, and `src` is undefined if there is no cover either.
  return (
    <Section
      title={
        <span className="flex items-center gap-2">
          <TargetIcon aria-hidden className="size-4.5 text-gold" />
          Possible matching listings
        </span>
      }
    >
      <ul className="grid grid-cols-2 gap-3 md:grid-cols-4">
        {listings.map(({ id, title, price, thumbnail_url, listing_images }) => (
          <li key={id}>
            <Panel asChild className="flex h-full flex-col overflow-hidden p-0 hover:bg-raised">
              <Link to="/listing/$id" params={{ id }}>
                <SmartImage
                  src={thumbnail_url ?? findCover(listing_images)?.image_url}
                  width={400}
                  aspectRatio="1"
                  fit="cover"
                />
                <span className="mx-2.5 mt-2 line-clamp-2 font-[550] text-sm">{title}</span>
                <span className="price mt-auto px-2.5 pt-1 pb-2.5">{formatPrice(price)}</span>
              </Link>
            </Panel>
          </li>
        ))}
      </ul>
    </Section>
  )
}
