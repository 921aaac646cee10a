/*
 * Tests the rules for bids, the badges and reserve status of a tile, and the check of the auction
 * form, mostly at the exact limits where a result changes.
 */
import { expect, test } from 'vitest'
import { HOUR, MINUTE } from '@/lib/base/time-units'
import { type AuctionForm, checkAuctionForm, EMPTY_AUCTION_FORM } from './auction-form'
import { type AuctionTile, getReserveStatus, isEndingSoon, isHot, validateBid } from './auction-state'

const tile = (columns: Partial<AuctionTile>) =>
  ({ status: 'active', bid_count: 0, watch_count: 0, no_reserve: false, ...columns }) as AuctionTile

// After a bid of 1000 the minimum is 1001, so 1000.5 is higher but still refused. The minimum is
// rounded to centavos, so that 1023.14 plus 1 compares as exactly 1024.14.
test.each([
  [499, null, 'Bid must be at least ₱500'],
  [500, null, null],
  [1000, 1000, 'Your bid must be higher than the current highest bid.'],
  [1000.5, 1000, 'Bid must be at least ₱1,001'],
  [1024.14, 1023.14, null],
  [Number.NaN, null, 'Enter a valid bid amount.'],
])('from a start of 500, a bid of %d after one of %s: %s', (amount, currentBid, fault) => {
  expect(validateBid(amount, 500, currentBid)).toBe(fault)
})

test('only an open auction is hot or ends soon', () => {
  const states = [
    { bid_count: 5 },
    { watch_count: 10 },
    { bid_count: 4, watch_count: 9 },
    { bid_count: 5, status: 'ended' },
  ]
  expect(states.map(tile).map(isHot)).toEqual([true, true, false, false])
  // The auction ends at `HOUR`, so `HOUR - left` is the moment with that much time left. Both
  // limits are exclusive: at exactly ten minutes it isn't ending soon yet, and at 0 it no longer
  // is.
  const auction = tile({ ends_at: new Date(HOUR).toISOString() })
  const timesLeft = [10 * MINUTE, 10 * MINUTE - 1, 0]
  expect(timesLeft.map((left) => isEndingSoon(auction, HOUR - left))).toEqual([false, true, false])
})

// A missing bid counts as 0, and `no_reserve` takes precedence over a stored reserve price.
test.each([
  [{ reserve_price: 900, current_bid: 900 }, 'met'],
  [{ reserve_price: 900, current_bid: null }, 'not met'],
  [{ reserve_price: 900, no_reserve: true }, null],
])('the reserve of %j is %s', (columns, verdict) => {
  expect(getReserveStatus(tile(columns))).toBe(verdict)
})

/**
 * A form that passes, from which the tests below change single fields. The files are empty, since
 * only their presence is checked.
 */
const form: AuctionForm = {
  ...EMPTY_AUCTION_FORM,
  title: ' Mew ',
  starting_bid: '1.5',
  slots: EMPTY_AUCTION_FORM.slots.map((slot) => ({ ...slot, file: new File([], 'photo.jpg') })),
}

test('a reserve that was typed before "No Reserve" is dropped', () => {
  expect(
    checkAuctionForm({ ...form, reserve_price: '5000', no_reserve: true, duration_hours: '72' }),
  ).toMatchObject({
    columns: { title: 'Mew', starting_bid: 1.5, reserve_price: null, buy_now_price: null },
    durationMs: 72 * HOUR,
  })
})

// The first row has two faults, a short title and missing photos, and shows that the fields are
// checked first.
test.each<[Partial<AuctionForm>, RegExp]>([
  [{ title: ' ab ', slots: EMPTY_AUCTION_FORM.slots }, /title/],
  [{ starting_bid: '' }, /starting bid/],
  [{ slots: EMPTY_AUCTION_FORM.slots }, /Front and back photos/],
])('the form names its first fault (%#)', (changes, fault) => {
  expect(() => checkAuctionForm({ ...form, ...changes })).toThrow(fault)
})
