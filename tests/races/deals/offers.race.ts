/*
 * Overlapping calls on offers and deals show which of them takes effect. The helpers build
 * requests for one seller and one buyer shared by all tests, and each test that needs a listing
 * makes its own, so deals and messages can be counted per listing. The order of the arguments to
 * atOnce decides the winner: the first call does its work and stays uncommitted until the others
 * have started.
 */
import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, makeListing, insert, atOnce, as, asOwner } = await openRaceDatabase()
const [seller, buyer] = [await addMember(), await addMember()]

/**
 * Runs and commits the offer before it returns, so a race can start from it. A refused call has no
 * rows, and the id is then undefined.
 */
const offerFor = async (listing: string, amount = 900) =>
  (await as(buyer, 'select make_offer($1, $2) as id', [listing, amount])).rows[0]?.id
const answer = (offer: unknown, status: string): Call => [
  seller,
  'select answer_offer($1, $2)',
  [offer, status],
]
const act = (user: string, deal: string, action: string): Call => [
  user,
  'select update_deal_state($1, $2)',
  [deal, action],
]
const pricesOf = (listing: string) =>
  asOwner('select agreed_price::int from deals where listing_id = $1', [listing])

test('of three answers to one offer, the first stands', async () => {
  const listing = await makeListing(seller)
  const offer = await offerFor(listing)
  const outcomes = await atOnce(answer(offer, 'accepted'), answer(offer, 'rejected'), [
    buyer,
    'select counter_offer($1, 800)',
    [offer],
  ])
  const late = 'This offer has already been answered.'
  expect(errorsOrOk(outcomes)).toEqual(['ok', late, late])
  expect(await pricesOf(listing)).toEqual([{ agreed_price: 900 }])
  // The two late calls were rolled back, so these messages come from steps that succeeded.
  expect(await asOwner('select from messages where listing_id = $1', [listing])).toHaveLength(2)
})

test('an offer that is sent again while the first request is running is stored once', async () => {
  const listing = await makeListing(seller)
  const offer: Call = [buyer, 'select make_offer($1, 900)', [listing]]
  expect(errorsOrOk(await atOnce(offer, offer))).toEqual(['ok', 'ok'])
  // The second request reported success without storing an offer of its own, so there is one id to
  // counter.
  const [{ id }] = (await asOwner('select id from offers where listing_id = $1', [listing])) as [
    { id: string },
  ]
  const counter: Call = [seller, 'select counter_offer($1, 950)', [id]]
  expect(errorsOrOk(await atOnce(counter, counter))).toEqual(['ok', 'ok'])
  // Four calls succeeded, but they leave two rows: one offer and one counter-offer.
  expect(await asOwner('select from offers where listing_id = $1', [listing])).toHaveLength(2)
})

test('a price is not accepted while its buyer lowers it', async () => {
  const listing = await makeListing(seller)
  const offer = await offerFor(listing, 1400)
  const lower: Call = [buyer, 'select make_offer($1, 400)', [listing]]
  // The answer names the offer of 1400. The new offer of 400 goes first and settles that one, so
  // no deal arises at either price.
  expect(errorsOrOk(await atOnce(lower, answer(offer, 'accepted')))).toEqual([
    'ok',
    'This offer has already been answered.',
  ])
  expect(await pricesOf(listing)).toEqual([])
})

test('offers of two buyers, accepted together, promise the only copy once', async () => {
  const listing = await makeListing(seller)
  const second = await addMember()
  const offers = [
    await offerFor(listing),
    (await as(second, 'select make_offer($1, 950) as id', [listing])).rows[0]?.id,
  ]
  const [first, late] = errorsOrOk(await atOnce(...offers.map((offer) => answer(offer, 'accepted'))))
  expect(first).toBe('ok')
  expect(late).toContain('Your other deals cover every copy')
  // Only the deal of the first answer exists. The offer of 950 came second and left no deal
  // behind.
  expect(await pricesOf(listing)).toEqual([{ agreed_price: 900 }])
})

test('an offer is not accepted while its listing is being deleted', async () => {
  const listing = await makeListing(seller)
  const offer = await offerFor(listing)
  const outcomes = await atOnce(
    [seller, 'delete from listings where id = $1', [listing]],
    answer(offer, 'accepted'),
  )
  expect(errorsOrOk(outcomes)).toEqual(['ok', 'This listing is no longer available.'])
})

// Each row gives the seller's action, the verdict on the buyer's 'complete' that follows, and the
// final state. Completing twice is no error, but completing after a cancellation is refused.
test.each([
  ['complete', 'ok', 'completed'],
  ['cancel', "This step isn't possible now. The deal may have moved on.", 'cancelled'],
])('the buyer completes a deal just as the seller sends "%s"', async (action, verdict, state) => {
  const deal = await insert('deals', { buyer_id: buyer, seller_id: seller, state: 'delivered' })
  expect(errorsOrOk(await atOnce(act(seller, deal, action), act(buyer, deal, 'complete')))).toEqual([
    'ok',
    verdict,
  ])
  expect(await asOwner('select state from deals where id = $1', [deal])).toEqual([{ state }])
})
