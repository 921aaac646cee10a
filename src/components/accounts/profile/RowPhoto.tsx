/*
 * Draws a row's thumbnail, or an icon of the same size if there is no picture.
 */
import { ImageOffIcon } from 'lucide-react'
import { thumbUrl } from '@/lib/base/images/image-urls'

/** The small picture at the start of an item's row. */
export function RowPhoto({ src }: { src: string | null | undefined }) {
  // Shared by both branches, so rows stay aligned with or without a picture.
  const className = 'size-18 shrink-0 rounded-sm bg-ink/8 object-cover'
  const small = thumbUrl(src, 160)
  return small ? (
    <img src={small} alt="" loading="lazy" className={className} />
  ) : (
    <span className={`${className} grid place-items-center text-ink-faint`}>
      <ImageOffIcon aria-hidden className="size-6" />
    </span>
  )
}
