import { type ComponentProps, createContext, type ReactNode, useContext, useState } from 'react'
import { cn } from '@/lib/base/cn'

/**
 * Whether the pictures inside load immediately. It is `true` for those on the first screen, since lazy
 * pictures wait for the page's layout.
 */
export const EagerPictures = createContext(false)

type PictureProps = Omit<ComponentProps<'img'>, 'src'> & {
  src: string | null | undefined
  alt: string
  /** Shown if there is no picture, or if it can't be loaded. */
  fallback?: ReactNode
}

/** A picture from a provider's server, which may delete it at any time. */
export function Picture({ src, alt, fallback = null, ...props }: PictureProps) {
  const [failed, setFailed] = useState<string>()
  const isEager = useContext(EagerPictures)
  if (!src || src === failed) return fallback
  return (
    <img
      ref={(image) => {
        // If the picture failed to load before hydration, no `error` event follows.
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
