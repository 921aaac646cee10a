/*
 * Checks that blank references are not counted and that only http and https addresses are shown as
 * links, trimmed.
 */
import { expect, test } from 'vitest'
import { countReferences, EMPTY_REFS, shownReferences } from './reference-links'

test('blank fields are not counted as references', () => {
  expect(countReferences({ ...EMPTY_REFS, ref_ebay_url: ' ', ref_custom_note: ' sold for 900 ' })).toBe(1)
})

test('only web pages become links', () => {
  const listing = {
    ref_collectr_url: 'javascript:alert(1)',
    ref_ebay_url: ' HTTPS://www.ebay.com/itm/1 ',
    ref_pricecharting_url: 'pricecharting.com/game/x',
    ref_yuyutei_url: null,
    ref_custom_note: ' two\nlines ',
  }
  // The PriceCharting address is dropped because it has no scheme, while the upper-case HTTPS
  // passes.
  expect(shownReferences(listing)).toEqual({
    links: [{ label: 'eBay (sold)', url: 'HTTPS://www.ebay.com/itm/1' }],
    note: 'two\nlines',
  })
})
