import { randomUUID } from 'node:crypto'
import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { seller, moderator, makeListing, clientFor } = market
afterAll(() => market.stop())

const secret = { admin_notes: 'Looks fake' }
const hold = { _id: await makeListing(secret), _hours: 24 }
const swing = async (columns: object) => ({
  _listing_id: await makeListing({
    ...secret,
    pricing_mode: 'market_linked',
    market_link_update_mode: 'live_auto_update',
    auto_pricing_status: 'price_swing_review',
    market_link_percentage: 100,
    ...columns,
  }),
})
const tooCheap = await swing({ market_link_min_floor: 0.2, market_reference_php: 0.2 })
const tooDear = await swing({ market_link_min_floor: 1, market_reference_php: 900_000_000 })
const strike = { _seller_id: seller, _reason: 'No-show', _severity: 'minor' }
const action = { _action: 'look', _target_type: 'listing', _target_id: null }
const long = (length: number) => 'x'.repeat(length)

// The error of a violated constraint would contain the whole row, read with the rights of the function's
// owner.
test.each([
  ['reserve_listing', 'The note can have at most 500', seller, { ...hold, _note: long(501) }],
  [
    'reserve_listing',
    'The username can have at most 50',
    seller,
    { ...hold, _reserved_for_username: long(51) },
  ],
  ['resume_auto_pricing', 'between ₱1 and ₱100,000,000', seller, tooCheap],
  ['resume_auto_pricing', 'between ₱1 and ₱100,000,000', seller, tooDear],
  ['add_seller_strike', 'A reason is required', moderator, { ...strike, _reason: ' ' }],
  ['add_seller_strike', 'Choose how severe', moderator, { ...strike, _severity: null }],
  ['add_seller_strike', 'listing no longer exists', moderator, { ...strike, _listing_id: randomUUID() }],
  ['escalate_report', 'Choose a priority', moderator, { _report_id: randomUUID(), _priority: 'now' }],
  ['log_admin_action', 'The action is required', moderator, { ...action, _action: null }],
  ['log_admin_action', 'The note can have at most 5000', moderator, { ...action, _notes: long(5001) }],
])('%s refuses with "%s" before it writes', async (name, message, user, input) => {
  const { error } = await clientFor(user).rpc(name, input)
  expect(error).toMatchObject({ code: 'P0001', message: expect.stringContaining(message), details: null })
})
