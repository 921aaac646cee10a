/*
 * Draws one card of the hand as a button, tilted like a card in a fan, with its art or name, up to
 * two roles, its position and a status word. The `status` of the lookup picks the border and text
 * colours, while the image state decides between skeleton, art and name. Both image states are
 * compared with the current URL during render, so nothing has to be reset when the card changes. A
 * click is passed to `onTagClick`.
 */
import { type CSSProperties, useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { Skeleton } from '@/components/ui/skeleton'
import { clamp } from '@/lib/base/clamp'
import { cn } from '@/lib/base/cn'
import type { CardLookup } from '@/lib/one-piece-cards'
import { STATUS_COLORS } from './ResolutionReport'

/**
 * `name` is the name from the deck list and is the fallback wherever the database card is absent.
 * `lookup` is undefined for a name that has no lookup entry.
 */
export type HandCard = { name: string; tags: string[]; lookup: CardLookup | undefined }

type PlaceholderCardProps = HandCard & { index: number; total: number; onTagClick: () => void }

/**
 * Needs a key for each lookup status, since the class is read straight from it.
 */
const BORDERS = {
  matched: 'border-good/55',
  needs_review: 'border-good/55',
  no_match: 'border-bad/55',
  unknown: 'border-gold/45',
}

/** On the narrowest phones, a role and the position only fit side by side in smaller letters. */
const CORNER_BADGE = 'whitespace-nowrap px-1 max-[22rem]:px-0.5 max-[22rem]:text-[0.5625rem]'

/**
 * The largest angle of a tile, as in a hand of twelve. Beyond it, the outer tiles would overlap their
 * neighbours.
 */
const MAX_TURN = 7.7

export function PlaceholderCard({ name, tags, lookup, index, total, onTagClick }: PlaceholderCardProps) {
  // These are URLs, not flags, so that each new image starts as neither loaded nor failed.
  const [loadedImage, setLoadedImage] = useState<string | null>(null)
  const [failedImage, setFailedImage] = useState<string | null>(null)
  const card = lookup?.card
  // A card without a lookup is treated like one whose status is `unknown`.
  const status = lookup?.status ?? 'unknown'
  // An empty string counts as no image here, and the final null lets the checks below compare with
  // null alone.
  const image = card?.imageUrl || card?.image || null
  const isImageShown = image !== null && image !== failedImage
  // The middle of the hand stands upright and each step away adds 1.4 degrees. In a hand of five,
  // the first tile has (0 - 2) * 1.4 = -2.8 and the last has 2.8. In a hand of twelve, the first
  // has -5.5 * 1.4 = -7.7, which is exactly the limit.
  const turn = clamp((index - (total - 1) / 2) * 1.4, -MAX_TURN, MAX_TURN)
  const chips = [
    card?.cost != null && `Cost ${card.cost}`,
    card?.counter && `${card.counter} CTR`,
    card?.type,
  ]

  // Tiles are dealt 60 ms apart, but the delay stops growing at 360 ms, which index 6 reaches.
  // Later cards therefore start without a long wait.
  return (
    <button
      type="button"
      onClick={onTagClick}
      style={
        {
          '--turn': `${turn.toFixed(2)}deg`,
          animationDelay: `${Math.min(index * 60, 360)}ms`,
        } as CSSProperties
      }
      className={cn(
        'flex size-full rotate-(--turn) animate-deal-in flex-col overflow-hidden rounded-sm border bg-surface transition-[rotate,translate] duration-150',
        'hover:-translate-y-1 hover:rotate-0 focus-visible:-translate-y-1 focus-visible:rotate-0',
        BORDERS[status],
      )}
    >
      <span className="relative grid aspect-5/7 w-full place-items-center bg-raised">
        {isImageShown && image !== loadedImage && <Skeleton className="absolute inset-0" />}
        {isImageShown ? (
          <img
            src={image}
            alt={card?.name}
            className="absolute inset-0 size-full object-cover"
            onLoad={() => setLoadedImage(image)}
            onError={() => setFailedImage(image)}
          />
        ) : (
          <span className="wrap-anywhere mt-6 line-clamp-3 px-1.5 font-semibold text-sm">
            {card?.name ?? name}
          </span>
        )}
        <span className="absolute inset-x-1 top-1 flex items-start justify-between gap-0.5">
          <span className="flex min-w-0 flex-col items-start gap-0.5">
            {tags.slice(0, 2).map((tag) => (
              <Badge key={tag} tone="gold" variant="overlay" className={CORNER_BADGE}>
                {tag}
              </Badge>
            ))}
          </span>
          <Badge variant="overlay" className={CORNER_BADGE}>
            {index + 1}/{total}
          </Badge>
        </span>
      </span>
      <span className="flex flex-1 flex-wrap content-start justify-center gap-x-1.5 px-1 pt-1 text-2xs text-ink-soft">
        {chips.map((chip) => (chip ? <span key={chip}>{chip}</span> : null))}
      </span>
      <span className={cn('pb-1 font-semibold text-2xs', STATUS_COLORS[status])}>
        {isImageShown ? 'Art loaded' : wordWithoutArt(lookup, image !== null)}
      </span>
    </button>
  )
}

/**
 * Called when no art is shown, so `hasImage` being true means that the image failed to load. The
 * card is checked before the status, so a found card without any image reads "Matched".
 */
function wordWithoutArt(lookup: CardLookup | undefined, hasImage: boolean): string {
  if (lookup?.card) return hasImage ? 'Image failed' : 'Matched'
  return lookup?.status === 'no_match' ? 'No DB match' : 'View roles'
}
