/*
 * Pins the rules that derive a notification's category, urgency and tag from its type, and the
 * path that a pushed `url` opens.
 */
import { expect, test } from 'vitest'
import { readPushedPath } from './native-push/pushed-path'
import { ADMIN_BYPASS_TYPES, categoryFor, tagFor, URGENT_FCM_TYPES } from './notification-kinds'

// `saved_search_lf` lacks the `lf_` prefix, so its flag decides. `constructor` must count as
// unknown, which a lookup in a plain object would get wrong.
test.each([
  ['message', 'messages', true],
  ['new_message', 'promotions', true],
  ['bid_placed', 'promotions', true],
  ['listing_interest', 'promotions', true],
  ['bid_outbid', 'auctions', true],
  ['auction_ending_soon', 'auctions', false],
  ['lf_match', 'lf', false],
  ['review_available', 'reviews', true],
  ['sale_confirmed', 'marketplace', true],
  ['saved_search_lf', 'marketplace', false],
  ['constructor', 'promotions', false],
])('%s belongs to %s; wakes phones: %s', (type, category, isUrgent) => {
  expect([categoryFor(type), URGENT_FCM_TYPES.has(type)]).toEqual([category, isUrgent])
})

test('only urgent notifications for staff ignore a switched-off category', () => {
  // Compares order too, which holds because both sets follow the order of the kinds table.
  expect([...ADMIN_BYPASS_TYPES]).toEqual([...URGENT_FCM_TYPES].filter((type) => type.startsWith('admin_')))
})

// For a message, the sender wins over the listing. `bid_placed` doesn't count as an auction kind,
// so it gets a listing tag.
test.each([
  ['message', 'L', 'U', 'chat:U'],
  ['message', 'L', null, 'listing:L'],
  ['message', null, null, 'message'],
  ['auction_won', null, 'U', 'auction:x'],
  ['bid_outbid', 'L', null, 'auction:L'],
  ['bid_placed', 'L', 'U', 'listing:L'],
])('%s about %s from %s is tagged %s', (type, listing, user, tag) => {
  expect(tagFor(type, listing, user)).toBe(tag)
})

test.each([
  ['HTTPS://holvane.test/messages/1?listing=2#end', '/messages/1?listing=2#end'],
  ['https://holvane.test', '/'],
  ['wishlist', '/wishlist'],
  ['//evil.test', undefined],
  ['https://holvane.test//evil.test', undefined],
  ['\\evil.test', undefined],
  [5, undefined],
])('a pushed %s opens %s', (url, path) => {
  expect(readPushedPath(url)).toBe(path)
})
