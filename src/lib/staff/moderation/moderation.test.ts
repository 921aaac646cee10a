import { expect, test } from 'vitest'
import { parseDealsOverride } from './deals-override'
import { listPictures } from './listing-pictures'
import { describePriceAnomaly } from './price-anomaly'
import { composeRejectionReason } from './rejection-reason'

test.each([
  ['Wrong category', '', 'Wrong category'],
  ['Suspicious price', '  compare ', 'Suspicious price — compare'],
  ['Other', ' The seal is open. ', 'The seal is open.'],
  ['Other', '  ', ''],
] as const)('%s with "%s" tells the seller "%s"', (preset, details, reason) => {
  expect(composeRejectionReason(preset, details)).toBe(reason)
})

test.each([
  [-0.6, 'Price low -60%'],
  [-0.59, null],
  [1.99, null],
  [2, 'Price high +200%'],
  [null, null],
])('a price score of %s shows %s', (score, text) => {
  expect(describePriceAnomaly(score)).toBe(text)
})

test.each([
  [' 7 ', 7],
  ['0', 0],
  ['3.9', 3],
  ['+12 deals', 12],
  ['  ', null],
  ['many', 'invalid'],
  ['-1', 'invalid'],
])('"%s" as a number of deals is %s', (text, count) => {
  expect(parseDealsOverride(text)).toBe(count)
})

const photo = (image_url: string, display_order: number, thumbnail_url: string | null = null) => ({
  image_url,
  display_order,
  thumbnail_url,
})
test.each([
  ['one of its own', 'own', [photo('back', 1), photo('front', 0)], 'front back own*'],
  ['a photo', 'back', [photo('front', 0), photo('back', 1)], 'front back*'],
  ['not chosen', null, [photo('back', 1), photo('front', 0)], 'front* back'],
  [
    'that of the first photo',
    null,
    [photo('front', 0, 'small'), photo('back', 1, 'tiny')],
    'front back small*',
  ],
])(
  'staff see every picture once, with the thumbnail marked: %s',
  (_case, thumbnail_url, listing_images, shown) => {
    const pictures = listPictures({ thumbnail_url, listing_images })
    expect(pictures.map(({ url, isThumbnail }) => (isThumbnail ? `${url}*` : url)).join(' ')).toBe(shown)
  },
)
