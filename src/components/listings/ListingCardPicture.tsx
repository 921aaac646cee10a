/*
 * Draws the picture area of a listing tile: the image, a veil for sold items, and badges along the
 * top and bottom edges. What to show is already decided in the tile object, and each missing value
 * simply leaves out its badge. The image keeps track of its own loading failure, so a broken
 * picture disappears while the badges around it stay.
 */
import { ArrowUpIcon, AwardIcon, FlameIcon, ShieldCheckIcon, TrendingDownIcon } from 'lucide-react'
import { useState } from 'react'
import { SellerTierBadge } from '@/components/sellers/trust/SellerTierBadge'
import { Badge } from '@/components/ui/badge'
import { thumbSrcSet, thumbUrl } from '@/lib/base/images/image-urls'
import type { ListingTile } from '@/lib/listings/listing-tile'
import { LanguageBadge } from './LanguageBadge'
import { listingCardClass } from './listing-card-class'

type ListingCardPictureProps = { tile: ListingTile; title: string; priority: boolean }

/**
 * The layers depend on the z-index values. The sold veil has 10, the right badge group and the
 * language badge have 20 and stay above it, and the left group has none and is dimmed. The image
 * is keyed by its address, so a new picture starts without the failure of the previous one.
 */
export function ListingCardPicture({ tile, title, priority }: ListingCardPictureProps) {
  // The bottom row is a container, so its badge reacts to the width of the tile and not of the
  // window. At 10rem, the arrow is hidden and the text reads Recently Bumped; at 9rem, only Bumped
  // is visible, while screen readers still get both words.
  return (
    <div className={listingCardClass.picture}>
      {tile.picture && <Picture key={tile.picture} src={tile.picture} alt={title} priority={priority} />}
      {tile.sold && <SoldOverlay {...tile.sold} />}
      {/* On narrow tiles, the right group wraps below the left one. */}
      <div className="absolute inset-x-2 top-2 flex flex-wrap items-start gap-1">
        <div className="flex flex-col items-start gap-1">
          {tile.priceDrop && (
            <Badge variant="overlay" tone="good">
              <TrendingDownIcon aria-hidden />
              {tile.priceDrop}
            </Badge>
          )}
          {tile.grade && (
            <Badge variant="overlay" className="text-ink">
              <AwardIcon aria-hidden />
              {tile.grade}
            </Badge>
          )}
        </div>
        <div className="relative z-20 ml-auto flex flex-col items-end gap-1">
          {tile.quantity && (
            <Badge variant="overlay" className="text-ink">
              {tile.quantity}
            </Badge>
          )}
          {tile.sellerTier && (
            <span className="rounded-full bg-black/75">
              <SellerTierBadge tier={tile.sellerTier} size="xs" iconOnly />
            </span>
          )}
        </div>
      </div>
      {/* Always one line: on narrow tiles, the badge first loses its arrow, then its first word. */}
      <div className="@container absolute inset-x-2 bottom-2 flex items-center gap-1">
        {tile.mark === 'trending' && (
          <Badge variant="overlay" tone="warn">
            <FlameIcon aria-hidden />
            Trending
          </Badge>
        )}
        {tile.mark === 'bumped' && (
          <Badge variant="overlay" className="min-w-0 px-1.5 text-ink">
            <ArrowUpIcon aria-hidden className="@max-[11.5rem]:hidden" />
            <span className="truncate">
              <span className="@max-[9.75rem]:sr-only">Recently </span>Bumped
            </span>
          </Badge>
        )}
        <LanguageBadge language={tile.language} size="xs" className="relative z-20 ml-auto" />
      </div>
    </div>
  )
}

function Picture({ src, alt, priority }: { src: string; alt: string; priority: boolean }) {
  // Nothing here sets this back to false. Only a remount, which the key in the parent causes,
  // gives another address a new try.
  const [hasFailed, setHasFailed] = useState(false)
  if (hasFailed) return null
  // The original address steps in when thumbUrl returns no thumbnail. The sizes let the browser
  // choose a width before layout: in a window of 800px, a tile counts as 33vw, or 264px, so a
  // screen with double density needs 528px, which the 640 entry covers. Pictures with priority
  // load at once, the others when they come near the screen.
  return (
    <img
      ref={(image) => {
        // If the picture failed to load before hydration, no `error` event follows.
        if (image?.complete && image.naturalWidth === 0) setHasFailed(true)
      }}
      src={thumbUrl(src, 400) ?? src}
      srcSet={thumbSrcSet(src, [200, 320, 480, 640])}
      sizes="(max-width: 640px) 50vw, (max-width: 1024px) 33vw, 25vw"
      alt={alt}
      loading={priority ? 'eager' : 'lazy'}
      fetchPriority={priority ? 'high' : 'auto'}
      decoding="async"
      onError={() => setHasFailed(true)}
      className="absolute inset-0 size-full object-contain text-ink-faint text-xs"
    />
  )
}

/** Dims the picture and the grade of a sold item, but not the seller's tier and the language. */
function SoldOverlay({ isVerified, lines }: NonNullable<ListingTile['sold']>) {
  // The first line is the main one, and those after it are smaller and paler. Each line serves as
  // its own key, so the lines of one tile must differ.
  return (
    <div className="absolute inset-0 z-10 grid place-items-center bg-ground/65 p-2">
      <span className="flex items-center gap-1.5 rounded-md bg-raised px-2.5 py-1.5 text-center font-semibold text-xs">
        {isVerified && <ShieldCheckIcon aria-hidden className="size-4 text-good" />}
        <span>
          {lines.map((line) => (
            <span key={line} className="block whitespace-nowrap not-first:text-2xs not-first:text-ink-soft">
              {line}
            </span>
          ))}
        </span>
      </span>
    </div>
  )
}
