import { isPhoto } from '@/lib/base/images/photo-types'

export const MAX_LISTING_PHOTOS = 6
/** How many photos a listing may have after an edit. */
export const MAX_EDITED_PHOTOS = 8

export type PhotoRole = 'front' | 'back' | 'extra'

/** A photo that hasn't been uploaded yet. Photos are saved in the order of their array. */
export type ListingPhoto = {
  /** Stays the same when the photo is replaced. */
  id: string
  file: File
  /** The file's object URL, which is valid as long as the photo is in the list. */
  url: string
  role: PhotoRole
}

export const ROLE_LABEL: Readonly<Record<PhotoRole, string>> = {
  front: 'Front',
  back: 'Back',
  extra: 'Optional',
}

export function backRequired(category: string): boolean {
  return category === 'singles' || category === 'slabs'
}

export function requiredRoles(category: string): PhotoRole[] {
  return backRequired(category) ? ['front', 'back'] : ['front']
}

export function missingRoles(photos: readonly ListingPhoto[], category: string): PhotoRole[] {
  return requiredRoles(category).filter((role) => !hasRole(photos, role))
}

/** Returns the role of the next photo: the first required side that is still missing. */
export function computeRole(photos: readonly ListingPhoto[], category: string): PhotoRole {
  return missingRoles(photos, category)[0] ?? 'extra'
}

/** Adds the files that are photos, up to `max` photos in total. */
export function addPhotos(
  photos: readonly ListingPhoto[],
  files: readonly File[],
  category: string,
  max = MAX_LISTING_PHOTOS,
): ListingPhoto[] {
  const list = [...photos]
  for (const file of files.filter(isPhoto).slice(0, Math.max(max - photos.length, 0))) {
    const url = URL.createObjectURL(file)
    list.push({ id: url, file, url, role: computeRole(list, category) })
  }
  return list
}

export function removePhoto(photos: readonly ListingPhoto[], at: number, category: string): ListingPhoto[] {
  return assignRoles(photos.toSpliced(at, 1), category)
}

export function movePhoto(
  photos: readonly ListingPhoto[],
  from: number,
  to: number,
  category: string,
): ListingPhoto[] {
  const moved = photos[from]
  if (!moved || to < 0 || to >= photos.length) return [...photos]
  return assignRoles(photos.toSpliced(from, 1).toSpliced(to, 0, moved), category)
}

/** Replaces a photo's file. The new photo keeps the role of the old one. */
export function replacePhoto(photos: readonly ListingPhoto[], at: number, file: File): ListingPhoto[] {
  return photos.map((photo, place) =>
    place === at ? { ...photo, file, url: URL.createObjectURL(file) } : photo,
  )
}

/** Revokes the object URLs of the photos that are no longer in `after`. */
export function releasePhotos(before: readonly ListingPhoto[], after: readonly ListingPhoto[]) {
  const kept = new Set(after.map((photo) => photo.url))
  for (const { url } of before) if (!kept.has(url)) URL.revokeObjectURL(url)
}

function hasRole(photos: readonly ListingPhoto[], role: PhotoRole): boolean {
  return photos.some((photo) => photo.role === role)
}

export function assignRoles(photos: readonly ListingPhoto[], category: string): ListingPhoto[] {
  const roles = requiredRoles(category)
  return photos.map((photo, place) => ({ ...photo, role: roles[place] ?? 'extra' }))
}
