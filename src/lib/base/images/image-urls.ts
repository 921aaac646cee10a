const STORED = '/storage/v1/object/public/'
const RENDERED = '/storage/v1/render/image/public/'

type Rendition = {
  /** 1 to 2500. */
  width?: number
  /** 20 to 100. */
  quality?: number
}

// Scales the whole picture. By default, the storage service keeps the full height and crops to the width.
const WHOLE = 'resize=contain'

/**
 * Returns the URL of a resized copy of a photo in a public bucket, which the storage service creates on
 * request. All other URLs are returned as they are.
 */
export function transformedImageUrl(
  src: string | null | undefined,
  { width, quality = 78 }: Rendition = {},
): string | null {
  if (!src) return null
  const address = src.replace(STORED, RENDERED)
  if (!address.includes(RENDERED)) return src

  const query = width ? `width=${Math.round(width)}&quality=${quality}&${WHOLE}` : `quality=${quality}`
  return `${address}${address.includes('?') ? '&' : '?'}${query}`
}

/**
 * Turns the signed URL of a picture in a private bucket into the URL of a resized copy, since another
 * member's original could have any size. On Supabase the size is part of the signature, so `width` has no
 * effect, but huge pictures are rejected.
 */
export function signedCopyUrl(link: string, width: number): string {
  const address = link.replace('/storage/v1/object/sign/', '/storage/v1/render/image/sign/')
  return address === link ? link : `${address}&width=${width}&quality=90&${WHOLE}`
}

/** Returns the URL of a copy of a few pixels, shown blurred until the photo has loaded. */
export function lqipUrl(src: string | null | undefined): string | null {
  return transformedImageUrl(src, { width: 24, quality: 30 })
}

export function thumbUrl(src: string | null | undefined, width = 320): string | null {
  return transformedImageUrl(src, { width, quality: 76 })
}

export function mediumUrl(src: string | null | undefined, width = 720): string | null {
  return transformedImageUrl(src, { width, quality: 82 })
}

export function fullQualityUrl(src: string | null | undefined): string | null {
  return transformedImageUrl(src, { width: 1920, quality: 92 })
}

/** Returns an `srcset`. Smaller copies have a lower quality, which isn't visible at their size. */
export function thumbSrcSet(
  src: string | null | undefined,
  widths: readonly number[] = [200, 400, 600, 900],
): string | undefined {
  if (!src) return undefined
  return widths
    .map((width) => {
      const quality = width >= 600 ? 82 : width >= 400 ? 78 : 74
      return `${transformedImageUrl(src, { width, quality })} ${width}w`
    })
    .join(', ')
}
