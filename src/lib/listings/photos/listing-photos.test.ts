/*
 * Checks how photos get their roles while a seller adds, moves, removes and replaces them. Moving
 * and removing assign roles anew by position, whereas adding and replacing leave the roles of the
 * other photos alone.
 */
import { expect, test } from 'vitest'
import {
  addPhotos,
  computeRole,
  type ListingPhoto,
  missingRoles,
  movePhoto,
  removePhoto,
  replacePhoto,
} from './listing-photos'

const file = (name: string, type = 'image/jpeg') => new File([], name, { type })
const files = (...names: string[]) => names.map((name) => file(name))
const show = (photos: ListingPhoto[]) => photos.map((photo) => `${photo.file.name} ${photo.role}`)

test('the first two photos of a single are always its front and back', () => {
  const photos = addPhotos([], files('a', 'b', 'c'), 'singles')
  expect(show(photos)).toEqual(['a front', 'b back', 'c extra'])
  expect(show(movePhoto(photos, 0, 1, 'singles'))).toEqual(['b front', 'a back', 'c extra'])
  expect(show(removePhoto(photos, 0, 'singles'))).toEqual(['b front', 'c back'])
  expect(show(replacePhoto(photos, 1, file('d')))).toEqual(['a front', 'd back', 'c extra'])
  // With three photos, the last valid place is 2, so a move to 3 changes nothing.
  expect(show(movePhoto(photos, 2, 3, 'singles'))).toEqual(show(photos))
})

test('a category chosen later requires a back photo, which the next one becomes', () => {
  const photos = addPhotos([], files('a', 'b'), '')
  // Without a category, just the front is required, so the second photo is an extra. It stays one
  // after the category is chosen, because adding doesn't reassign roles, and the third photo
  // becomes the back.
  expect(show(photos)).toEqual(['a front', 'b extra'])
  expect(missingRoles(photos, 'singles')).toEqual(['back'])
  expect(computeRole(photos, 'singles')).toBe('back')
  expect(show(addPhotos(photos, files('c'), 'singles'))).toEqual(['a front', 'b extra', 'c back'])
})

test('only photos are taken, and only as many as there is room for', () => {
  // Two files that aren't photos come before seven that are. They are filtered out before the
  // limit of 6 applies and take up no room, so just the seventh photo is left out.
  const chosen = [file('a.pdf', 'application/pdf'), file('b.svg', 'image/svg+xml'), ...files(...'1234567')]
  expect(addPhotos([], chosen, 'sealed').map((photo) => photo.file.name)).toEqual([...'123456'])
})
