import { ImageOffIcon, ZoomInIcon } from 'lucide-react'
import { type CSSProperties, useState } from 'react'
import { cn } from '@/lib/base/cn'
import { lqipUrl, thumbSrcSet, transformedImageUrl } from '@/lib/base/images/image-urls'
import { lazyOverlay } from '../lazy-part'

const ZoomLightbox = lazyOverlay(() => import('./ZoomLightbox'), 'ZoomLightbox')

type SmartImageProps = {
  /** The public URL of a stored photo. */
  src: string | null | undefined
  alt?: string
  fit?: 'contain' | 'cover'
  /** Width in pixels of the resized copy that is requested. */
  width?: number
  priority?: boolean
  sizes?: string
  /** For example "4/3". Without it the picture fills its parent. */
  aspectRatio?: string
  /** A click shows the photo full screen. */
  zoomable?: boolean
  /** Fills the space around a contained photo with its own colours. */
  blurredBackdrop?: boolean
  className?: string
  imgClassName?: string
  /** A class for the corners, such as "rounded-md". */
  rounded?: string
}

/** A photo that shows a blurred copy of a few pixels until it has loaded. */
export function SmartImage({ src, className, rounded, aspectRatio, ...props }: SmartImageProps) {
  const box = {
    className: cn(
      'relative isolate block overflow-hidden bg-linear-to-br from-ink/8 to-ink/3',
      aspectRatio ? 'w-full' : 'size-full',
      rounded,
      className,
    ),
    style: aspectRatio ? { aspectRatio } : undefined,
  }
  // The key resets the loading state for each new photo.
  return src ? <Photo key={src} src={src} box={box} {...props} /> : <NoImage box={box} />
}

type Box = { className: string; style: CSSProperties | undefined }

function Photo({
  src,
  box,
  alt = '',
  fit = 'contain',
  width = 480,
  priority = false,
  sizes = '(max-width: 640px) 50vw, (max-width: 1024px) 33vw, 25vw',
  zoomable = false,
  blurredBackdrop = false,
  imgClassName,
}: Omit<SmartImageProps, 'src' | 'aspectRatio' | 'className' | 'rounded'> & { src: string; box: Box }) {
  const [isLoaded, setIsLoaded] = useState(false)
  const [failures, setFailures] = useState(0)
  const [isZoomed, setIsZoomed] = useState(false)
  if (failures > 1) return <NoImage box={box} />

  const noteLoad = () => setIsLoaded(true)
  const noteFailure = () => setFailures((count) => count + 1)
  const placeholder = { backgroundImage: `url(${JSON.stringify(lqipUrl(src))})` }

  const layers = (
    <>
      <span
        aria-hidden
        style={placeholder}
        className={cn(
          'absolute inset-0 scale-110 bg-center bg-no-repeat blur-[18px] transition-opacity duration-500',
          fit === 'cover' ? 'bg-cover' : 'bg-contain',
          isLoaded && 'opacity-0',
        )}
      />
      {blurredBackdrop && (
        <span
          aria-hidden
          className={cn(
            'absolute inset-0 transition-opacity duration-500',
            isLoaded ? 'opacity-60' : 'opacity-0',
          )}
        >
          <span
            style={placeholder}
            className="absolute inset-0 scale-125 bg-center bg-cover blur-[28px] saturate-120"
          />
          <span className="absolute inset-0 bg-linear-to-b from-black/10 to-black/45" />
        </span>
      )}
      <img
        // After a failure, the new key creates a new element, which requests the photo again.
        key={failures}
        ref={(image) => {
          // Events from before hydration are lost, so this checks whether the photo has loaded or failed by
          // then.
          if (image?.complete) (image.naturalWidth > 0 ? noteLoad : noteFailure)()
        }}
        src={transformedImageUrl(src, { width, quality: 75 }) ?? src}
        srcSet={thumbSrcSet(src)}
        sizes={sizes}
        alt={alt}
        loading={priority ? 'eager' : 'lazy'}
        fetchPriority={priority ? 'high' : 'auto'}
        decoding="async"
        draggable={false}
        onLoad={noteLoad}
        onError={noteFailure}
        className={cn(
          'relative size-full select-none transition-opacity duration-300',
          fit === 'cover' ? 'object-cover' : 'object-contain p-1.5',
          // A photo on the first screen must not stay hidden until the scripts notice that it has loaded.
          !isLoaded && !priority && 'opacity-0',
          imgClassName,
        )}
      />
    </>
  )

  if (!zoomable) return <span {...box}>{layers}</span>
  return (
    <>
      <button
        type="button"
        aria-label={`Zoom: ${alt}`}
        onClick={() => setIsZoomed(true)}
        style={box.style}
        className={cn(box.className, 'group cursor-zoom-in!')}
      >
        {layers}
        {isLoaded && (
          <span
            aria-hidden
            className="absolute right-2 bottom-2 grid size-8 place-items-center rounded-full bg-black/75 text-ink opacity-0 transition-opacity duration-150 group-hover:opacity-100"
          >
            <ZoomInIcon className="size-4" />
          </span>
        )}
      </button>
      {isZoomed && <ZoomLightbox src={src} alt={alt} onClose={() => setIsZoomed(false)} />}
    </>
  )
}

function NoImage({ box }: { box: Box }) {
  return (
    <span {...box}>
      <span className="grid size-full place-content-center justify-items-center gap-1 text-ink-faint text-xs">
        <ImageOffIcon aria-hidden className="size-5" />
        No image
      </span>
    </span>
  )
}
