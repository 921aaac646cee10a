import { useEffect, useEffectEvent, useState } from 'react'
import { addPhotos, type ListingPhoto, releasePhotos } from './listing-photos'

export type ListingThumbnail = {
  file: File
  url: string
  /** Whether the seller chose the thumbnail. Otherwise, it is the first photo. */
  isManual: boolean
}

export type ListingPhotosState = ReturnType<typeof useListingPhotos>

/**
 * The photos and the thumbnail that a seller adds to a new or edited listing. Call this in the page, so that
 * they survive a change of steps.
 */
export function useListingPhotos() {
  const [photos, setPhotos] = useState<ListingPhoto[]>([])
  const [manual, setManual] = useState<ListingThumbnail | null>(null)
  const [first] = photos
  const automatic = first ? { file: first.file, url: first.url, isManual: false } : null

  function onPhotosChange(next: ListingPhoto[]) {
    releasePhotos(photos, next)
    setPhotos(next)
  }

  /**
   * Adds photos to the newest list. The picker may have disappeared since they were chosen, and only knows
   * the photos of that time.
   */
  function onPhotosAdd(files: readonly File[], category: string, max?: number) {
    setPhotos((photos) => addPhotos(photos, files, category, max))
  }

  /** Sets the thumbnail. With `null`, it is the first photo again. */
  function onPickThumbnail(file: File | null) {
    if (manual) URL.revokeObjectURL(manual.url)
    setManual(file && { file, url: URL.createObjectURL(file), isManual: true })
  }

  const releaseAll = useEffectEvent(() => {
    releasePhotos(photos, [])
    if (manual) URL.revokeObjectURL(manual.url)
  })
  useEffect(() => () => releaseAll(), [])

  return { photos, onPhotosChange, onPhotosAdd, thumbnail: manual ?? automatic, onPickThumbnail }
}
