import type { ReactNode } from 'react'
import { Picture } from '@/components/catalogue/card-database/Picture'
import { cn } from '@/lib/base/cn'
import { transformedImageUrl } from '@/lib/base/images/image-urls'
import { initials } from '@/lib/catalogue/ecosystem/initials'
import { bandaiImage } from '@/lib/catalogue/ecosystem/publisher-image'

type EcoPictureProps = {
  /** The URL of our own copy, or else of the provider's picture. */
  src: string | null | undefined
  /**
   * The code of a One Piece card, for the publisher's picture, which is shown if `src` is missing or can't be
   * loaded.
   */
  code?: string | null
  name: string
  /** Omitted where the name is shown next to the picture. */
  alt?: string
  /** For the top of a page: larger, and loaded immediately. */
  isHero?: boolean
  /** Shown instead of the initials. */
  fallback?: ReactNode
  className?: string
  /** Shown on top of the picture. */
  children?: ReactNode
}

/**
 * A card's picture, or else the publisher's picture, or else the card's initials. It has a card's proportions
 * even before it has loaded.
 */
export function EcoPicture({
  src,
  code,
  name,
  alt = '',
  isHero,
  fallback,
  className,
  children,
}: EcoPictureProps) {
  const image = {
    alt,
    loading: isHero ? 'eager' : 'lazy',
    className: 'absolute inset-0 size-full object-contain',
  } as const
  return (
    <span
      className={cn(
        '@container relative grid aspect-5/7 shrink-0 place-items-center overflow-hidden bg-raised',
        className,
      )}
    >
      <Picture
        {...image}
        src={transformedImageUrl(src, { width: isHero ? 520 : 240 })}
        fallback={
          <Picture {...image} src={bandaiImage(code)} fallback={fallback ?? <Initials name={name} />} />
        }
      />
      {children}
    </span>
  )
}

export function Initials({ name }: { name: string }) {
  return (
    <span aria-hidden className="font-bold font-display text-[clamp(0.75rem,26cqw,2rem)] text-ink-soft">
      {initials(name)}
    </span>
  )
}
