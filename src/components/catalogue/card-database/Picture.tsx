import { type ComponentProps, createContext, type ReactNode, useContext, useState } from 'react'
import { cn } from '@/lib/base/cn'

/** True around what stands on the first screen: a lazy picture is only asked for once the page is laid out. */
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
        // What failed before the page came to life sends no event any more.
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

/** Has the shape of a card before its picture is there. */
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
