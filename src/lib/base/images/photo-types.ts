const EXTENSIONS: ReadonlyMap<string, string> = new Map([
  ['image/jpeg', 'jpg'],
  ['image/png', 'png'],
  ['image/webp', 'webp'],
  ['image/gif', 'gif'],
  ['image/avif', 'avif'],
])

/**
 * The `accept` attribute of file pickers. Listing the types makes iPhones provide a JPEG instead of their own
 * format, which other browsers can't show.
 */
export const PHOTO_ACCEPT = [...EXTENSIONS.keys()].join(',')

export const PHOTO_TYPE_ERROR = 'Only JPEG, PNG, WebP, GIF and AVIF photos can be uploaded'

export const unreadablePhotoError = (file: File) =>
  `"${file.name}" can't be opened as a photo. Please choose another one.`

/** Whether the file is a photo. SVGs are not accepted: they can contain scripts. */
export function isPhoto(file: Blob): boolean {
  return EXTENSIONS.has(file.type)
}

/**
 * Returns the extension for a photo's storage path. It follows from the file's type; the user's own file name
 * never becomes part of a path.
 */
export function photoExtension(file: Blob): string {
  const extension = EXTENSIONS.get(file.type)
  if (!extension) throw new Error(PHOTO_TYPE_ERROR)
  return extension
}
