/*
 * Checks which badges a listing earns, and in which order, with cases on both sides of each limit.
 */
import { expect, test } from 'vitest'
import { deriveBadges, type JudgedListing } from './quality-badges'

const photos = (...roles: (string | null)[]) => ({ listing_images: roles.map((role) => ({ role })) })

// The description of 119 letters is 121 long with its spaces, but is trimmed before it is measured
// and misses the limit of 120. Shipping needs both the general flag and a courier, so either one
// alone earns nothing.
test.each<[JudgedListing, string[]]>([
  [photos('front'), []],
  [photos('front', 'extra'), ['Multi-Angle']],
  [photos(null, null, null, null), ['Complete Photos']],
  [photos('front', 'back', 'extra', 'extra'), ['Front & Back']],
  [{ description: ` ${'x'.repeat(119)} `, shipping_available: true }, []],
  [{ description: 'x'.repeat(120), ships_lbc: true }, ['High Detail']],
  [
    {
      profiles: { verified: true },
      shipping_available: true,
      same_day_delivery: true,
      meetup_available: true,
    },
    ['Verified', 'Shipping Ready', 'Meetup Ready'],
  ],
])('listing %# earns its badges', (listing, labels) => {
  expect(deriveBadges(listing).map(({ label }) => label)).toEqual(labels)
})
