/*
 * Compares whole URLs, so the order of the query's parameters matters as well as their values.
 */
import { expect, test } from 'vitest'
import { fullQualityUrl, lqipUrl, thumbSrcSet, thumbUrl, transformedImageUrl } from './image-urls'

const STORED = 'https://x.example/storage/v1/object/public/listing-images/u1/l1/1-0.jpg'
const RENDERED = 'https://x.example/storage/v1/render/image/public/listing-images/u1/l1/1-0.jpg'

// A width of 0 counts as none, which also drops `resize`. An address that already has a query is
// extended with `&`, and its earlier width stays.
test.each([
  [thumbUrl(STORED), '?width=320&quality=76&resize=contain'],
  [fullQualityUrl(STORED), '?width=1920&quality=92&resize=contain'],
  [transformedImageUrl(STORED, { width: 399.6 }), '?width=400&quality=78&resize=contain'],
  [transformedImageUrl(STORED, { width: 0 }), '?quality=78'],
  [
    transformedImageUrl(`${RENDERED}?width=100`, { width: 50 }),
    '?width=100&width=50&quality=78&resize=contain',
  ],
])('a stored photo is requested in the size at which it is displayed (%#)', (url, query) => {
  expect(url).toBe(RENDERED + query)
})

// Addresses outside the storage service have no resized copies, so the `srcset` repeats the same
// one for each width.
test.each(['https://cards.example/a.png', 'data:image/png;base64,AA', '/logo.png'])(
  '%s stays as it is',
  (src) => {
    expect(lqipUrl(src)).toBe(src)
    expect(thumbSrcSet(src)).toBe(`${src} 200w, ${src} 400w, ${src} 600w, ${src} 900w`)
  },
)

// The steps are at 400 and 600: 320 still gets 74, 480 gets 78 and 640 gets 82.
test('the quality grows with the width', () => {
  const qualities = thumbSrcSet(STORED, [200, 320, 480, 640])?.match(/quality=\d+/g)
  expect(qualities).toEqual(['quality=74', 'quality=74', 'quality=78', 'quality=82'])
})

test('without a photo there is no URL', () => {
  expect(thumbUrl('')).toBeNull()
  expect(thumbSrcSet(null)).toBeUndefined()
})
