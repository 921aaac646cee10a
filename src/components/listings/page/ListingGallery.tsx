/*
 * Shows a listing's photos as a strip that scrolls and snaps, with thumbnails, arrows and a zoom
 * view, or a placeholder of the same size when there are none. `useCarousel` supplies the active
 * photo and the functions that change it; the thumbnails, the counter and the zoom view follow
 * that one index rather than keep their own. Whether the zoom view is open is separate state. The
 * marks for sold and meet-up listings lie over the frame with or without photos.
 */
import { ChevronLeftIcon, ChevronRightIcon, HandshakeIcon, ImageOffIcon, ZoomInIcon } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Badge } from '@/components/ui/badge'
import { IconButton } from '@/components/ui/icon-button'
import { lazyOverlay } from '@/components/ui/lazy-part'
import { cn } from '@/lib/base/cn'
import { lqipUrl, thumbSrcSet, thumbUrl } from '@/lib/base/images/image-urls'
import type { ListingRecord } from '@/lib/listings/page/listing-page-queries'
import { useCarousel } from './use-carousel'

const ZoomLightbox = lazyOverlay(() => import('@/components/ui/images/ZoomLightbox'), 'ZoomLightbox')

/**
 * The size of a photo. On phones, it leaves 29rem of the first screen: for the bars, links and thumbnails, a
 * title of three lines, and the price below them.
 */
const slideClass =
  'mx-auto aspect-3/4 w-full max-w-[min(39svh,max(11.25rem,0.75*(100svh-29rem-env(safe-area-inset-top)-env(safe-area-inset-bottom))))] md:max-w-100'
/**
 * The same width, by which the browser picks a file. In `vh`: Chrome's preload scanner miscalculates `svh`,
 * so phones would download a second, larger file.
 */
const slideSizes = '(max-width: 767px) min(39vh, max(180px, 75vh - 348px)), 400px'

export function ListingGallery({ listing }: { listing: ListingRecord }) {
  const { title, listing_images: images } = listing
  // `Photos` is mounted just when there is at least one image, which it relies on for the copies
  // of its first and last slides. The placeholder uses `slideClass` too, so the layout holds
  // without photos.
  return (
    // In low windows, it moves up, so that its thumbnails stay above the tab bar.
    <div className="-mx-4 md:sticky md:top-[min(4.5rem,calc(100dvh-41rem))] md:mx-0">
      {images.length > 0 ? (
        <Photos images={images} title={title}>
          <Marks listing={listing} />
        </Photos>
      ) : (
        <Frame>
          <div
            className={cn(slideClass, 'grid place-content-center justify-items-center gap-2 text-ink-faint')}
          >
            <ImageOffIcon aria-hidden className="size-8" />
            No image
          </div>
          <Marks listing={listing} />
        </Frame>
      )}
    </div>
  )
}

type PhotosProps = { images: ListingRecord['listing_images']; title: string; children: ReactNode }

function Photos({ images, title, children }: PhotosProps) {
  const [isZoomed, setIsZoomed] = useState(false)
  // `active` counts the real photos from 0 and leaves out the copies at the ends. When looping,
  // three photos make five slides: 3, 1, 2, 3, 1. Photo 1 is then the second slide, so code that
  // turns a scroll position into an index must allow for the leading copy.
  const { track, active, isLooping, show, move, scrollHandlers } = useCarousel(images.length)
  const photo = images[active]
  const zoom = () => setIsZoomed(true)
  // The photo's id keys the zoom view, so a change of photo starts it afresh. Arrows are for wide
  // screens and the counter for phones, and both need a second photo to be of use.
  return (
    <>
      <Frame>
        <div
          ref={track}
          className="no-scrollbar flex snap-x snap-mandatory overflow-x-auto overscroll-x-contain scroll-smooth"
          {...scrollHandlers}
        >
          {isLooping && <SlideCopy src={images.at(-1)!.image_url} />}
          {images.map(({ id, image_url }, place) => (
            <button
              key={id}
              type="button"
              aria-label={`Zoom image ${place + 1}`}
              onClick={zoom}
              className="w-full shrink-0 cursor-zoom-in! snap-center snap-always -outline-offset-2"
            >
              <Slide src={image_url} alt={title} priority={place === 0} />
            </button>
          ))}
          {isLooping && <SlideCopy src={images[0]!.image_url} />}
        </div>
        {children}
        <IconButton
          label="Zoom image"
          onClick={zoom}
          className="absolute top-2 right-2 rounded-full bg-black/60 text-ink not-disabled:hover:bg-black/80"
        >
          <ZoomInIcon />
        </IconButton>
        {images.length > 1 && (
          <>
            <Arrow
              label="Previous image"
              icon={<ChevronLeftIcon />}
              onClick={() => move(-1)}
              className="left-2"
            />
            <Arrow
              label="Next image"
              icon={<ChevronRightIcon />}
              onClick={() => move(1)}
              className="right-2"
            />
            <Badge variant="overlay" className="absolute right-3 bottom-3 text-ink tabular-nums md:hidden">
              {active + 1} / {images.length}
            </Badge>
          </>
        )}
      </Frame>
      {images.length > 1 && (
        <ul className="no-scrollbar mt-2 flex gap-2 overflow-x-auto px-4 py-1 md:px-0.5">
          {images.map(({ id, image_url }, place) => (
            <li key={id} className="shrink-0">
              <button
                type="button"
                aria-label={`View image ${place + 1}`}
                aria-current={place === active}
                onClick={() => show(place)}
                className="block size-12 overflow-hidden rounded-sm bg-ink/6 opacity-55 outline-offset-1 transition-opacity hover:opacity-100 aria-current:opacity-100 aria-current:ring-2 aria-current:ring-gold"
              >
                <img
                  src={thumbUrl(image_url, 160) ?? image_url}
                  alt=""
                  loading="lazy"
                  className="size-full object-cover"
                />
              </button>
            </li>
          ))}
        </ul>
      )}
      {isZoomed && photo && (
        <ZoomLightbox key={photo.id} src={photo.image_url} alt={title} onClose={() => setIsZoomed(false)} />
      )}
    </>
  )
}

function Frame({ children }: { children: ReactNode }) {
  // `relative` makes the frame the reference for the marks and buttons placed over the photo,
  // `isolate` keeps their stacking inside it, and `overflow-hidden` clips the slides to the
  // rounded corners.
  return <div className="relative isolate overflow-hidden bg-surface md:rounded-lg">{children}</div>
}

/**
 * On a phone 800px high, `slideSizes` gives min(312, max(180, 600 − 348)) = 252px, and
 * `slideClass` the same: 0.75 × (800 − 464) = 252, leaving aside the safe areas. The two formulas
 * must change together, or the browser picks files for a width that the photo doesn't have.
 */
function Slide({ src, alt, priority = false }: { src: string; alt: string; priority?: boolean }) {
  // `JSON.stringify` quotes the address, so a bracket or a quote in it doesn't end the CSS `url()`
  // early. The photo needs `relative` to be painted above the blurred copy, which is itself
  // positioned. When `thumbUrl` gives no address, the original file is used.
  return (
    <span className="relative isolate block overflow-hidden">
      {/* A tiny, blurred copy: first the photo's placeholder, then the background beside the photo. */}
      <span
        aria-hidden
        style={{ backgroundImage: `url(${JSON.stringify(lqipUrl(src))})` }}
        className="absolute inset-0 scale-110 bg-[length:100%_100%] opacity-80 blur-xl"
      />
      <img
        src={thumbUrl(src, 900) ?? src}
        srcSet={thumbSrcSet(src, [400, 640, 900, 1280])}
        sizes={slideSizes}
        alt={alt}
        loading={priority ? 'eager' : 'lazy'}
        fetchPriority={priority ? 'high' : 'auto'}
        decoding="async"
        draggable={false}
        className={cn(slideClass, 'relative object-contain text-ink-faint text-sm')}
      />
    </span>
  )
}

/**
 * A plain box, not a button, and hidden from screen readers, so that keyboard and screen reader
 * users don't meet the same photo twice in the strip.
 */
function SlideCopy({ src }: { src: string }) {
  return (
    <div aria-hidden className="w-full shrink-0 snap-center snap-always">
      <Slide src={src} alt="" />
    </div>
  )
}

type ArrowProps = { label: string; icon: ReactNode; onClick: () => void; className: string }

function Arrow({ label, icon, onClick, className }: ArrowProps) {
  return (
    <IconButton
      label={label}
      onClick={onClick}
      className={cn(
        'absolute top-1/2 hidden -translate-y-1/2 rounded-full bg-black/60 text-ink not-disabled:hover:bg-black/80 md:inline-flex',
        className,
      )}
    >
      {icon}
    </IconButton>
  )
}

function Marks({ listing }: { listing: ListingRecord }) {
  // `pointer-events-none` lets clicks pass through to the slide, so the photos of a sold listing
  // can still be swiped and zoomed. The zoom button and the arrows come later in the frame, so the
  // shade doesn't cover them.
  return (
    <>
      {listing.status === 'sold' && (
        <div className="pointer-events-none absolute inset-0 grid place-items-center bg-ground/55">
          <span className="rounded-md bg-raised px-4 py-2 font-bold font-display text-xl uppercase tracking-wide">
            Sold
          </span>
        </div>
      )}
      {listing.meetup_available && (
        <Badge variant="overlay" className="pointer-events-none absolute top-3 left-3 py-1 text-ink">
          <HandshakeIcon aria-hidden />
          Meetup Available
        </Badge>
      )}
    </>
  )
}
