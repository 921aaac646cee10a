import { type ComponentProps, createContext, type ReactNode, useContext, useState } from 'react'
import { cn } from '@/lib/base/cn'

/**
 * `true` around the pictures of the first screen, which load immediately. Lazy ones wait for the page's
 * layout.
 */
export const EagerPictures = createContext(false)

type PictureProps = Omit<ComponentProps<'img'>, 'src'> & {
  src: string | null | undefined
  alt: string
  /** Shown without a picture, and when it cannot be loaded. */
  fallback?: ReactNode
}

/** A picture from a provider's server, which may be gone any day. */
export function Picture({ src, alt, fallback = null, ...props }: PictureProps) {
  const [failed, setFailed] = useState<string>()
  const isEager = useContext(EagerPictures)
  if (!src || src === failed) return fallback
  return (
    <img
      ref={(image) => {
        // A picture that failed before hydration causes no `error` event any more.
        if (image?.complete && image.naturalWidth === 0) setFailed(src)
      }}
      loading={isEager ? 'eager' : 'lazy'}
      fetchPriority={isEager ? 'high' : 'auto'}
      decoding="async"
      src={src}
      alt={alt}
      onError={() => setFailed(src)}
      {...props}
    />
  )
}

type CardPictureProps = { src: string | null | undefined; alt: string; missing?: string; className?: string }

/** A card's picture. It has the shape of a card even before it has loaded. */
export function CardPicture({ src, alt, missing = 'No image', className }: CardPictureProps) {
  return (
    <span
      className={cn(
        'relative grid aspect-5/7 place-items-center overflow-hidden bg-ink/6 text-center text-ink-soft text-xs',
        className,
      )}
    >
      <Picture src={src} alt={alt} fallback={missing} className="absolute inset-0 size-full object-contain" />
    </span>
  )
}
