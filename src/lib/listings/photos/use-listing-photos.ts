import { useEffect, useEffectEvent, useState } from 'react'
import { type ListingPhoto, releasePhotos } from './listing-photos'

export type ListingThumbnail = {
  file: File
  url: string
  /** Chosen by the seller; otherwise it follows the first photo. */
  isManual: boolean
}

export type ListingPhotosState = ReturnType<typeof useListingPhotos>

/** A new listing's photos and thumbnail. Use it in the page, so that a change of steps doesn't lose them. */
export function useListingPhotos() {
  const [photos, setPhotos] = useState<ListingPhoto[]>([])
  const [manual, setManual] = useState<ListingThumbnail | null>(null)
  const [first] = photos
  const automatic = first ? { file: first.file, url: first.url, isManual: false } : null

  function onPhotosChange(next: ListingPhoto[]) {
    releasePhotos(photos, next)
    setPhotos(next)
  }

  /** Without a file the thumbnail follows the first photo again. */
  function onPickThumbnail(file: File | null) {
    if (manual) URL.revokeObjectURL(manual.url)
    setManual(file && { file, url: URL.createObjectURL(file), isManual: true })
  }

  const releaseAll = useEffectEvent(() => {
    releasePhotos(photos, [])
    if (manual) URL.revokeObjectURL(manual.url)
  })
  useEffect(() => () => releaseAll(), [])

  return { photos, onPhotosChange, thumbnail: manual ?? automatic, onPickThumbnail }
}
