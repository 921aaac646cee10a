import { SmartImage } from '@/components/ui/images/SmartImage'
import { transformedImageUrl } from '@/lib/base/images/image-urls'

type ShowcasePictureProps = {
  src: string | null
  alt: string
  /** The width of a large picture, which loads immediately. Without it, the picture is sized for a tile. */
  width?: number
}

/** Fills its frame with the whole card, or with the monogram when there is no picture. */
export function ShowcasePicture({ src, alt, width }: ShowcasePictureProps) {
  if (!src) {
    return (
      <span
        aria-hidden
        className="grid size-full place-items-center font-bold font-display text-3xl text-ink-faint"
      >
        HV
      </span>
    )
  }
  if (!width) return <SmartImage src={src} alt={alt} width={600} sizes="(max-width: 640px) 50vw, 25vw" />
  return (
    <img
      src={transformedImageUrl(src, { width }) ?? src}
      alt={alt}
      className="absolute inset-0 size-full object-contain"
    />
  )
}
