import { cn } from '@/lib/base/cn'
import { thumbSrcSet, thumbUrl } from '@/lib/base/images/image-urls'

/** The reference photo as a small square; always beside the post's title. */
export function LFPicture({ src, className }: { src: string | null; className: string }) {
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
          loading="lazy"
          decoding="async"
          className="aspect-square size-full object-cover"
        />
      ) : (
        <span className="font-bold font-display text-ink-faint text-lg">LF</span>
      )}
    </span>
  )
}
