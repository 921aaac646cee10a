import { expect, test } from 'vitest'
import { EMPTY_PREFS, findSetPrefs } from './seller-prefs'

test('empty fields are not saved as preferences', () => {
  const set = { gcash_accepted: true, shipping_available: false, meetup_locations: ['Cebu'] }
  expect(findSetPrefs({ ...EMPTY_PREFS, ...set })).toEqual(set)
})
