/*
 * Checks that storage paths are built from the owner, the upload time and the file's type, and
 * that types other than photos are refused.
 */
import { expect, test } from 'vitest'
import { listingPhotoPath, listingThumbnailPath } from './listing-photo-paths'

const listing = { sellerId: 'u1', listingId: 'l1' }

test('the path of a photo contains its seller and listing, and the extension of its type', () => {
  // The name holds slashes and a misleading extension, none of which may reach the path:
  // `image/png` alone decides on `.png`.
  const photo = new File([], 'IMG.PNG/../../x.html', { type: 'image/png' })
  expect(listingPhotoPath(listing, 1700, 2, photo)).toBe('u1/l1/1700-2.png')
  expect(listingThumbnailPath(listing, 1700, new Blob([], { type: 'image/jpeg' }))).toBe(
    'u1/l1/1700-thumb.jpg',
  )
})

test.each(['image/svg+xml', 'text/html', ''])('a file of type %j is refused', (type) => {
  expect(() => listingPhotoPath(listing, 1700, 0, new Blob([], { type }))).toThrow('Only JPEG')
})
