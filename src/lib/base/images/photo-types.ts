const EXTENSIONS: ReadonlyMap<string, string> = new Map([
  ['image/jpeg', 'jpg'],
  ['image/png', 'png'],
  ['image/webp', 'webp'],
  ['image/gif', 'gif'],
  ['image/avif', 'avif'],
])

/**
 * What file pickers offer. Naming the types makes iPhones hand over a JPEG in place of their own format, which
 * other browsers cannot show.
 */
export const PHOTO_ACCEPT = [...EXTENSIONS.keys()].join(',')

export const PHOTO_TYPE_ERROR = 'Only JPEG, PNG, WebP, GIF and AVIF photos can be uploaded'

export const unreadablePhotoError = (file: File) =>
  `"${file.name}" can't be opened as a photo. Please choose another one.`

/** Drawings (SVG) are no photos: they can carry scripts. */
export function isPhoto(file: Blob): boolean {
  return EXTENSIONS.has(file.type)
}

/**
 * The extension a photo is stored under. It follows from what the file is; the user's own file name never
 * becomes part of a path.
 */
export function photoExtension(file: Blob): string {
  const extension = EXTENSIONS.get(file.type)
  if (!extension) throw new Error(PHOTO_TYPE_ERROR)
  return extension
}
