import { cva, type VariantProps } from 'class-variance-authority'
import { useState } from 'react'
import { cn } from '@/lib/base/cn'
import { signedCopyUrl } from '@/lib/base/images/image-urls'

const avatarClass = cva(
  'relative inline-grid shrink-0 select-none place-items-center overflow-hidden rounded-full bg-ink/12 font-display font-semibold text-ink-soft',
  {
    variants: { size: { sm: 'size-8 text-sm', md: 'size-10.5 text-lg', lg: 'size-18 text-3xl' } },
    defaultVariants: { size: 'md' },
  },
)

type AvatarProps = VariantProps<typeof avatarClass> & {
  /** Its first letters are shown while there is no picture. */
  name: string | null | undefined
  /** How many letters are shown without a picture. */
  letters?: 1 | 2
  src?: string | null
  className?: string
}

/** A member's picture. It is always shown next to the name, so it is hidden from screen readers. */
export function Avatar({ name, letters = 1, src: link, size, className }: AvatarProps) {
  const src = link && signedCopyUrl(link, 320)
  const [brokenSrc, setBrokenSrc] = useState<string | null>(null)
  const initials = [...(name?.trim() || '?')].slice(0, letters).join('')
  return (
    <span aria-hidden className={cn(avatarClass({ size }), className)}>
      {initials.toUpperCase()}
      {src && src !== brokenSrc && (
        <img
          src={src}
          alt=""
          loading="lazy"
          className="absolute inset-0 size-full object-cover"
          onError={() => setBrokenSrc(src)}
          // A picture in the server's HTML can fail before hydration, when `onError` isn't attached yet.
          ref={(image) => {
            if (image?.complete && image.naturalWidth === 0) setBrokenSrc(src)
          }}
        />
      )}
    </span>
  )
}
