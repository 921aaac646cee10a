/*
 * Sales, confirmations, cancellations and payments overlap here, and the tests check that stock,
 * deals and counted sales still add up. The helpers build requests for given members, and
 * summarise condenses a listing into one string for comparison. Steps that must be finished before
 * a race go through an atOnce of their own, which has committed when it returns. In the race
 * itself, the first argument does its work first and commits first.
 */
import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, makeListing, insert, atOnce, asOwner } = await openRaceDatabase()

const sell = (listing: string, seller: string, buyer: string): Call => [
  seller,
  `insert into verified_sales (listing_id, seller_id, buyer_id, final_price, transaction_type)
   values ($1, $2, $3, 900, 'meetup')`,
  [listing, seller, buyer],
]

/**
 * Picks the sale by its buyer, so it confirms every sale of that buyer. An update that finds no
 * row also counts as 'ok', which is why the tests look at the stored result as well.
 */
const confirm = (buyer: string): Call => [
  buyer,
  'update verified_sales set buyer_confirmed = true where buyer_id = $1',
  [buyer],
]
const putBackOnOffer = (staff: string, listing: string): Call => [
  staff,
  `update listings set status = 'approved' where id = $1`,
  [listing],
]
/**
 * The columns are joined in the order of the select. A null becomes an empty string in join, so a
 * listing without a confirmation status gives two spaces in a row, as in 'approved  2 1'.
 */
const summarise = async (listing: string) =>
  (
    await asOwner(
      'select status, sale_confirmation_status, quantity_sold, quantity_available from listings where id = $1',
      [listing],
    )
  ).map((row) => Object.values(row).join(' '))[0]

// With one copy, the second sale is refused. With two, both go through and the last copy turns the
// listing to sold. With three, one copy is left and the listing stays approved.
test.each([
  [1, ['ok', 'This listing is already marked as sold.'], 'sold pending 1 0'],
  [2, ['ok', 'ok'], 'sold pending 2 0'],
  [3, ['ok', 'ok'], 'approved  2 1'],
])('two sales at once of a listing with %i copies', async (copies, outcomes, after) => {
  const seller = await addMember()
  const listing = await makeListing(seller, { quantity_total: copies, quantity_available: copies })
  const sales = [sell(listing, seller, await addMember()), sell(listing, seller, await addMember())]
  expect(errorsOrOk(await atOnce(...sales))).toEqual(outcomes)
  expect(await summarise(listing)).toBe(after)
})

test('a late confirmation, just as the relisted item is sold again, takes no second copy', async () => {
  const [seller, first, second] = [await addMember(), await addMember(), await addMember()]
  const listing = await makeListing(seller)
  await atOnce(sell(listing, seller, first))
  // Relisting releases the copy of the first sale, although that sale still exists and can be
  // confirmed.
  await asOwner(`update listings set status = 'approved' where id = $1`, [listing])
  expect(errorsOrOk(await atOnce(sell(listing, seller, second), confirm(first)))).toEqual(['ok', 'ok'])
  // The second sale took the one copy. Had the confirmation of the first sale taken another, the
  // counts would no longer be 1 sold and 0 available.
  expect(await summarise(listing)).toBe('sold pending 1 0')
})

test('a buyer confirms just after staff have put the item back on offer', async () => {
  const [seller, buyer, staff] = [
    await addMember(),
    await addMember(),
    await addMember({ staffRole: 'moderator' }),
  ]
  const listing = await makeListing(seller)
  await atOnce(sell(listing, seller, buyer))
  // The staff update goes first, so the confirmation commits after the listing is back on offer.
  const calls = [putBackOnOffer(staff, listing), confirm(buyer)]
  expect(errorsOrOk(await atOnce(...calls))).toEqual(['ok', 'ok'])
  // The confirmation succeeds but leaves the stock alone: no copy is sold and one is available.
  expect(await summarise(listing)).toBe('approved  0 1')
})

test('a buyer confirms the sale just as the seller cancels its deal', async () => {
  const [seller, buyer] = [await addMember(), await addMember()]
  const listing = await makeListing(seller)
  const deal = await insert('deals', {
    listing_id: listing,
    buyer_id: buyer,
    seller_id: seller,
    state: 'delivered',
  })
  await atOnce(sell(listing, seller, buyer))
  const cancel: Call = [seller, `select update_deal_state($1, 'cancel')`, [deal]]
  const late = "This step isn't possible now. The deal may have moved on."
  // The confirmation goes first, and after it the deal can no longer be cancelled, so the seller's
  // call is refused.
  expect(errorsOrOk(await atOnce(confirm(buyer), cancel))).toEqual(['ok', late])
})

test('a buyer pays just as the item is sold to another', async () => {
  // Both orders have to end with a cancelled deal. If the sale goes first, the payment is refused.
  // If the payment goes first, both calls succeed, and the sale still cancels the deal that was
  // just paid.
  for (const isSoldFirst of [true, false]) {
    const [seller, payer, other] = [await addMember(), await addMember(), await addMember()]
    const listing = await makeListing(seller)
    const parties = { listing_id: listing, buyer_id: payer, seller_id: seller }
    const deal = await insert('deals', { ...parties, transaction_type: 'shipping' })
    const pay: Call = [payer, `select update_deal_state($1, 'mark_paid')`, [deal]]
    const sale = sell(listing, seller, other)
    const late = "This step isn't possible now. The deal may have moved on."
    expect(errorsOrOk(await atOnce(...(isSoldFirst ? [sale, pay] : [pay, sale])))).toEqual(
      isSoldFirst ? ['ok', late] : ['ok', 'ok'],
    )
    expect(await asOwner('select state from deals where id = $1', [deal])).toEqual([{ state: 'cancelled' }])
  }
})

test.each([false, true])(
  'of two copies that are confirmed at once, one counts (deleted: %s)',
  async (isDeleted) => {
    const [seller, first, second] = [await addMember(), await addMember(), await addMember()]
    const listing = await makeListing(seller, { quantity_total: 3, quantity_available: 3 })
    for (const buyer of [first, second]) await atOnce(sell(listing, seller, buyer))
    // The sales are read again below, so they have to outlive the listing they belong to.
    if (isDeleted) await atOnce([seller, 'delete from listings where id = $1', [listing]])
    expect(errorsOrOk(await atOnce(confirm(first), confirm(second)))).toEqual(['ok', 'ok'])
    const counting =
      'select from verified_sales where seller_id = $1 and earns_trust and not excluded_from_market'
    // Both confirmations report 'ok', so only this count shows that they did not both earn trust
    // and enter the market. Two confirmations that missed each other would give 2.
    expect(await asOwner(counting, [seller])).toHaveLength(1)
  },
)

test('a blocked seller records one sale for a deal, not two at once', async () => {
  const [seller, buyer] = [await addMember(), await addMember()]
  // Nine copies leave plenty of stock, so a refusal can't come from a listing that is sold out.
  const listing = await makeListing(seller, { quantity_total: 9, quantity_available: 9 })
  await insert('deals', { listing_id: listing, buyer_id: buyer, seller_id: seller, state: 'paid' })
  await insert('blocked_users', { blocker_id: buyer, blocked_id: seller })
  const sales = [sell(listing, seller, buyer), sell(listing, seller, buyer)]
  // The paid deal lets the seller record one sale in spite of the block. Once that sale is there,
  // the block applies to the second.
  expect(errorsOrOk(await atOnce(...sales))).toEqual(['ok', "This member doesn't want to hear from you."])
})
