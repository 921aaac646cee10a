import { isPhoto, PHOTO_TYPE_ERROR } from '@/lib/base/images/photo-types'
import { toast } from '@/lib/base/toast'

/** What was just chosen in a file picker. */
export function takePhotos(input: HTMLInputElement): File[] {
  const files = [...(input.files ?? [])]
  // So that the same file can be chosen again.
  input.value = ''
  return keepPhotos(files)
}

/** Leaves out what is no photo, and says so when it may be a picture of a kind that can't be stored. */
export function keepPhotos(files: readonly File[]): File[] {
  const photos = files.filter(isPhoto)
  // Most browsers don't know the type of an iPhone's HEIC photo, and leave it empty.
  const mayBePicture = ({ type }: File) => type === '' || type.startsWith('image/')
  if (files.some((file) => mayBePicture(file) && !isPhoto(file))) toast.error(PHOTO_TYPE_ERROR)
  return photos
}
