import { expect, test } from 'vitest'
import { EMPTY_PREFS, findSetPrefs } from './seller-prefs'

test('blanks of a form that never saw the stored terms are not saved', () => {
  const set = { gcash_accepted: true, shipping_available: false, meetup_locations: ['Cebu'] }
  expect(findSetPrefs({ ...EMPTY_PREFS, ...set })).toEqual(set)
})
