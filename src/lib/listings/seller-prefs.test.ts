import { expect, test } from 'vitest'
import { EMPTY_PREFS, findChangedPrefs } from './seller-prefs'

test('empty fields are not saved as preferences', () => {
  const set = { gcash_accepted: true, shipping_available: false, meetup_locations: ['Cebu'] }
  expect(findChangedPrefs({ ...EMPTY_PREFS, ...set })).toEqual(set)
})
