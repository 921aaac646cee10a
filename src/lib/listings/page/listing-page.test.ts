/*
 * Tests what a listing page shows and shares: the facts, price labels and document head derived
 * from a listing, text cutting, absolute preview URLs, and the ways to share. The first tests
 * spread small changes over one base listing, so a case names just the columns that matter to it.
 * The sharing tests replace the global `navigator` and `document` with stubs, which are taken away
 * again after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { truncateText } from '@/lib/base/truncate-text'
import { describeAutoPricing, isPricedByReference } from './auto-pricing'
import {
  adviseOnCondition,
  describeShipping,
  findPriceDrop,
  isTrending,
  listProductDetails,
} from './listing-facts'
import { listingHead } from './listing-head'
import { shareListing } from './share-listing'
import { absoluteUrl } from './share-preview'

/**
 * The numbers sit next to limits that the tests probe: 29 views is one below the 30 that make a
 * listing trend, and a price of 900 after 1200 is a drop of 25 %. The grade is set although the
 * category is `singles`, which shows that a single doesn't list it.
 */
const single = {
  id: 'l1',
  title: 'Umbreon',
  description: '',
  category: 'singles',
  game: 'pokemon',
  condition: 'near_mint',
  language: 'english',
  set_name: 'Evolving Skies',
  grading_company: 'PSA',
  grade: '10',
  status: 'approved',
  price: 900,
  previous_price: 1200,
  quantity_available: 1,
  view_count: 29,
  is_trending: false,
  image: undefined,
} as Parameters<typeof listProductDetails>[0] & { description: string; image: undefined }

// The last two cases differ just in `sold_at`: once an accessory is sold, its available quantity
// is no longer listed.
test.each([
  ['single', {}, ['Game', 'Category', 'Condition', 'Language', 'Set']],
  ['slab', { category: 'slabs' }, ['Game', 'Category', 'Condition', 'Language', 'Grading Co.', 'Grade']],
  [
    'accessory',
    { category: 'accessories', quantity_available: 3 },
    ['Game', 'Category', 'Condition', 'Available'],
  ],
  [
    'sold accessory',
    { category: 'accessories', quantity_available: 3, sold_at: '2026-01-01' },
    ['Game', 'Category', 'Condition'],
  ],
])('a %s shows only the details of its kind', (_kind, columns, labels) => {
  // `toEqual` on the labels checks their order as well as their presence.
  expect(listProductDetails({ ...single, ...columns }).map(({ label }) => label)).toEqual(labels)
})

test('a listing shows its price drop, trend, shipping and condition advice', () => {
  // From 1200 to 900 is (1200 − 900) / 1200 = 25 %. An equal previous price, a lower one and none
  // at all give `null` rather than zero or a negative drop.
  expect(
    [1200, 900, 800, null].map((previous_price) => findPriceDrop({ ...single, previous_price })),
  ).toEqual([25, null, null, null])
  expect(findPriceDrop({ ...single, previous_price: 1200, sold_at: '2026-01-01' })).toBeNull()
  // Either condition is enough: 29 views trend once the second argument reaches 5, and 30 views
  // trend even when it is 0.
  expect([
    isTrending(single, 4),
    isTrending(single, 5),
    isTrending({ ...single, view_count: 30 }, 0),
  ]).toEqual([false, true, true])
  expect(describeShipping(single)).toBe('Available — confirm rates with seller')
  expect(describeShipping({ ...single, ships_jnt: true, same_day_delivery: true })).toBe(
    'J&T Express · Same-day delivery',
  )
  expect(adviseOnCondition({ ...single, category: 'slabs', grading_company: null })).toMatch(
    /^Encapsulated by grading company\./,
  )
})

// A missing mode counts as computing on edit. The stored reason is passed on as the warning,
// except in a price swing review, which has a text of its own.
test.each([
  ['compute_on_edit', 'disabled', 'Compute on edit', 'why'],
  [null, 'active', 'Compute on edit', null],
  ['live_auto_update', 'active', 'Live auto-update: On', null],
  [
    'live_auto_update',
    'price_swing_review',
    'Paused — needs review',
    expect.stringContaining('Please review'),
  ],
  ['live_auto_update', 'paused_no_reference', 'Paused', 'why'],
  ['live_auto_update', null, 'Disabled', 'why'],
])('linked price, %s and %s: %s', (market_link_update_mode, auto_pricing_status, label, warning) => {
  expect(
    describeAutoPricing({ market_link_update_mode, auto_pricing_status, auto_pricing_pause_reason: 'why' }),
  ).toMatchObject({ label, warning })
})

// 95 % of 1000.4 is 950.38, so a price of 950 must still count as following its reference despite
// the rounding. Against a reference of 1000, the linked price would be 950, far from 50,000.
test.each([
  ['95 % of the reference', 950, 1000.4, true],
  ['a floor far above it', 50_000, 1000, false],
  ['no reference in pesos', 950, null, false],
])('whether a price follows its reference: %s', (_, price, market_reference_php, expected) => {
  expect(isPricedByReference({ price, market_reference_php, market_link_percentage: 95 })).toBe(expected)
})

test('the head of a listing escapes its script data, and a missing listing is not indexed', () => {
  const pictures = { image: 'photo', thumbnail_url: 'thumbnail' }
  const head = listingHead({ ...single, ...pictures, title: '</script><b>', status: 'sold' })
  expect(head.meta[0]).toEqual({ title: '</script><b> · PSA 10 — ₱900.00 | Holvane' })
  expect(head.meta).toContainEqual({ name: 'robots', content: 'noindex,follow' })
  // The preview image is the thumbnail, whereas the script data below names the full photo.
  expect(head.meta).toContainEqual({ property: 'og:image', content: 'thumbnail' })
  const [script] = head.scripts!
  // Without any `<`, a title that contains `</script>` can't end the script element early. Parsing
  // the JSON must still give back the unchanged title.
  expect(script!.children).not.toContain('<')
  expect(JSON.parse(script!.children)).toMatchObject({
    name: '</script><b>',
    image: 'photo',
    offers: { price: 900, availability: 'https://schema.org/SoldOut' },
  })
  expect(listingHead(null)).toEqual({
    meta: [{ title: 'Listing — Holvane' }, { name: 'robots', content: 'noindex' }],
  })
})

test('texts are cut between characters', () => {
  // The family is one visible character made of three emoji and two joiners, 8 UTF-16 units in
  // all. A cut at 5 would fall inside it, so the whole character is dropped and 2 units remain.
  expect(truncateText('ab👨‍👩‍👧cd', 5)).toBe('ab')
  expect(truncateText('abc', 3)).toBe('abc')
  expect(truncateText('abcd', 3)).toBe('abc')
})

test('previews get absolute URLs', () => {
  expect(absoluteUrl('HTTPS://a.test/1.jpg')).toBe('HTTPS://a.test/1.jpg')
  expect(absoluteUrl('//a.test/1.jpg')).toBe('https://a.test/1.jpg')
  expect(absoluteUrl('a/1.jpg')).toMatch(/\/a\/1\.jpg$/)
})

afterEach(() => vi.unstubAllGlobals())

/** Stubs a browser with only the given features. Returns the text field that is used for copying. */
function stubBrowser(navigator: object, canCopy: boolean) {
  // `createElement` hands out this same object, so a test can see what was done to the field after
  // sharing has ended.
  const field = { style: {}, select: vi.fn(), remove: vi.fn() }
  vi.stubGlobal('navigator', navigator)
  vi.stubGlobal('document', {
    createElement: () => field,
    body: { append: vi.fn() },
    execCommand: () => canCopy,
  })
  return field
}
/**
 * The name is set on the error because `shareListing` tells a cancelled sheet from a failed one by
 * `error.name`.
 */
const refuse = (name: string) => () => Promise.reject(Object.assign(new Error(name), { name }))

// `canCopy` is chosen so that a wrong route would show. Where the sheet or the clipboard should do
// the work, it is false, and falling through to the field would throw. After a cancelled sheet it
// is true, and going on would give `copied`. In the last case, reading `writeText` of the missing
// clipboard throws, which leads to the field.
test.each([
  ['the share sheet', { share: async () => {} }, false, 'shared'],
  ['a cancelled share sheet', { share: refuse('AbortError') }, true, 'cancelled'],
  [
    'the clipboard after a failed sheet',
    { share: refuse('NotAllowedError'), clipboard: { writeText: async () => {} } },
    false,
    'copied',
  ],
  ['a hidden field without either', {}, true, 'copied'],
])('sharing through %s', async (_way, navigator, canCopy, outcome) => {
  stubBrowser(navigator, canCopy)
  expect(await shareListing('l1', 'Umbreon')).toBe(outcome)
})

test('a failed share throws, and removes its temporary field', async () => {
  const field = stubBrowser({}, false)
  await expect(shareListing('l1', 'Umbreon')).rejects.toThrow()
  expect(field.remove).toHaveBeenCalled()
})
