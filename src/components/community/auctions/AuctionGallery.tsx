import { useQuery } from '@tanstack/react-query'
import { GavelIcon } from 'lucide-react'
import { useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { SmartImage } from '@/components/ui/images/SmartImage'
import { lazyOverlay } from '@/components/ui/lazy-part'
import { transformedImageUrl } from '@/lib/base/images/image-urls'
import { auctionPhotosQuery } from '@/lib/community/auctions/auction-queries'
import { type Auction, PHOTO_ROLES } from '@/lib/community/auctions/auction-state'
import { labelOf } from '@/lib/listings/labels'

const ZoomLightbox = lazyOverlay(() => import('@/components/ui/images/ZoomLightbox'), 'ZoomLightbox')

export function AuctionGallery({ auction }: { auction: Auction }) {
  const { data: stored = [] } = useQuery(auctionPhotosQuery(auction.id))
  const [chosen, setChosen] = useState(0)
  const [isZoomed, setIsZoomed] = useState(false)

  const { image_url, thumbnail_url } = auction
  const cover = image_url ? [{ image_url, thumbnail_url, role: 'front', display_order: 0 }] : []
  const photos = stored.length > 0 ? stored : cover
  const photo = photos[Math.min(chosen, photos.length - 1)]
  if (!photo) {
    return (
      <div className="grid aspect-square place-content-center justify-items-center gap-2 rounded-lg bg-surface text-ink-faint">
        <GavelIcon aria-hidden className="size-9" />
        No photo uploaded
      </div>
    )
  }

  const role = labelOf(PHOTO_ROLES, photo.role)
  const alt = `${auction.title} — ${role}`
  return (
    <div className="relative min-w-0">
      <Badge variant="overlay" className="pointer-events-none absolute top-2.5 left-2.5 z-1">
        {role}
      </Badge>
      <button
        type="button"
        aria-label="Zoom photo"
        onClick={() => setIsZoomed(true)}
        className="block w-full cursor-zoom-in rounded-lg"
      >
        <SmartImage
          src={photo.image_url}
          alt={alt}
          width={1200}
          sizes="(max-width: 767px) 100vw, 360px"
          aspectRatio="1"
          rounded="rounded-lg"
          priority
        />
      </button>
      {photos.length > 1 && (
        <div className="no-scrollbar -mx-1 mt-1.5 flex gap-2 overflow-x-auto p-1">
          {photos.map((each, place) => (
            <button
              key={each.display_order}
              type="button"
              aria-pressed={each === photo}
              onClick={() => setChosen(place)}
              className="shrink-0 overflow-hidden rounded-sm border-2 border-transparent bg-surface text-2xs text-ink-soft aria-pressed:border-gold"
            >
              <img
                src={transformedImageUrl(each.thumbnail_url ?? each.image_url, { width: 160 })!}
                alt=""
                loading="lazy"
                className="size-14 object-contain"
              />
              {labelOf(PHOTO_ROLES, each.role)}
            </button>
          ))}
        </div>
      )}
      {isZoomed && <ZoomLightbox src={photo.image_url} alt={alt} onClose={() => setIsZoomed(false)} />}
    </div>
  )
}
