/*
 * Renders a listing as one large link with a picture on top and the game, title, price, views and
 * time below. The raw listing goes through describeTile, which yields the display values that the
 * picture and the text share; parts without a value are left out. The component is memoized, so a
 * tile renders again from its parent only if it gets another listing object or priority.
 */
import { Link } from '@tanstack/react-router'
import { ClockIcon, EyeIcon } from 'lucide-react'
import { memo } from 'react'
import { GAMES } from '@/data/marketplace'
import { useMounted } from '@/lib/base/use-mounted'
import { labelOf } from '@/lib/listings/labels'
import type { ListingCardData } from '@/lib/listings/listing-card-data'
import { describeTile } from '@/lib/listings/listing-tile'
import { ListingCardPicture } from './ListingCardPicture'
import { listingCardClass } from './listing-card-class'

type ListingCardProps = {
  l: ListingCardData
  /** Whether its picture is among the first on the screen. */
  priority?: boolean
}

/** The tile of a listing in grids and strips. */
export const ListingCard = memo(function ListingCard({ l, priority = false }: ListingCardProps) {
  // The current time is withheld until the component has mounted. The server and the browser would
  // read different clocks, and their first renders must agree for hydration. The render after
  // mounting then passes the real time.
  const tile = describeTile(l, useMounted() ? Date.now() : null)
  // The title's box has a fixed height of two lines: 2 × 1.125rem is 2.25rem, which is h-9 on the
  // default scale. A one-line title takes the same space, so prices line up across a row of tiles.
  return (
    <Link
      to="/listing/$id"
      params={{ id: l.id }}
      className={`${listingCardClass.frame} transition-colors duration-150 hover:bg-raised`}
    >
      <ListingCardPicture tile={tile} title={l.title} priority={priority} />
      <div className={listingCardClass.body}>
        <p className="truncate text-2xs text-ink-faint uppercase tracking-wider">{labelOf(GAMES, l.game)}</p>
        <p className="mt-0.5 line-clamp-2 h-9 font-[550] text-sm leading-4.5">{l.title}</p>
        {/* If the price and the views don't fit side by side, the views wrap out of sight. */}
        <div className="mt-1.5 flex h-5 shrink-0 flex-wrap items-center justify-between gap-x-2 overflow-hidden">
          <span className="price max-w-full truncate text-[1rem] leading-5">{tile.price}</span>
          {tile.views && (
            <span className="flex h-5 shrink-0 items-center gap-1 text-2xs text-ink-faint tabular-nums">
              <EyeIcon aria-hidden className="size-3" />
              {tile.views}
              <span className="sr-only"> views</span>
            </span>
          )}
        </div>
        {tile.previousPrice && (
          <s className="text-ink-faint text-xs tabular-nums leading-4">
            <span className="sr-only">Before: </span>
            {tile.previousPrice}
          </s>
        )}
        {tile.time && (
          <p className="mt-auto flex items-center gap-0.75 text-2xs text-ink-faint leading-4">
            <ClockIcon aria-hidden className="size-2.75 shrink-0 max-[22rem]:hidden" />
            <span className="truncate">{tile.time}</span>
          </p>
        )}
      </div>
    </Link>
  )
})
