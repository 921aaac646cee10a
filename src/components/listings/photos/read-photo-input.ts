import { isPhoto, PHOTO_TYPE_ERROR } from '@/lib/base/images/photo-types'
import { toast } from '@/lib/base/toast'

/** Returns the photos that were just chosen in a file picker. */
export function readPhotoInput(input: HTMLInputElement): File[] {
  const files = [...(input.files ?? [])]
  // Otherwise, choosing the same file again wouldn't fire a `change` event.
  input.value = ''
  return filterPhotos(files)
}

/** Returns only the photos. Shows an error if another file may be a picture of an unsupported type. */
export function filterPhotos(files: readonly File[]): File[] {
  const photos = files.filter(isPhoto)
  // Most browsers don't know the type of an iPhone's HEIC photo, and leave it empty.
  const mayBePicture = ({ type }: File) => type === '' || type.startsWith('image/')
  if (files.some((file) => mayBePicture(file) && !isPhoto(file))) toast.error(PHOTO_TYPE_ERROR)
  return photos
}
