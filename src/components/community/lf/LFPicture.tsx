import { cn } from '@/lib/base/cn'
import { thumbSrcSet, thumbUrl } from '@/lib/base/images/image-urls'

type LFPictureProps = { src: string | null; className: string; priority?: boolean }

/**
 * The reference photo as a small square. It is hidden from screen readers, since the post's title is always
 * next to it.
 */
export function LFPicture({ src, className, priority = false }: LFPictureProps) {
  return (
    <span
      aria-hidden
      className={cn('grid shrink-0 place-items-center overflow-hidden rounded-sm bg-ground', className)}
    >
      {src ? (
        <img
          src={thumbUrl(src, 240) ?? src}
          srcSet={thumbSrcSet(src, [160, 240, 360])}
          sizes="80px"
          alt=""
          loading={priority ? 'eager' : 'lazy'}
          decoding="async"
          className="aspect-square size-full object-cover"
        />
      ) : (
        <span className="font-bold font-display text-ink-faint text-lg">LF</span>
      )}
    </span>
  )
}
