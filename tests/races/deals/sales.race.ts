import { expect, test } from 'vitest'
import { type Call, openRaceTrack, verdicts } from '../race-track.ts'

const { addMember, makeListing, atOnce, asOwner } = await openRaceTrack()

const sell = (listing: string, seller: string, buyer: string): Call => [
  seller,
  `insert into verified_sales (listing_id, seller_id, buyer_id, final_price, transaction_type)
   values ($1, $2, $3, 900, 'meetup')`,
  [listing, seller, buyer],
]

test('of two sales of one listing, one is recorded', async () => {
  const seller = await addMember()
  const listing = await makeListing(seller, { quantity_total: 2, quantity_available: 2 })
  const outcomes = await atOnce(
    sell(listing, seller, await addMember()),
    sell(listing, seller, await addMember()),
  )
  expect(verdicts(outcomes)).toEqual(['ok', 'This listing is already marked as sold.'])
  expect(await asOwner('select quantity_sold from listings where id = $1', [listing])).toEqual([
    { quantity_sold: 1 },
  ])
})

test('a late confirmation, just as the relisted item is sold again, takes no second copy', async () => {
  const [seller, first, second] = [await addMember(), await addMember(), await addMember()]
  const listing = await makeListing(seller, { quantity_total: 2, quantity_available: 2 })
  await atOnce(sell(listing, seller, first))
  await asOwner(`update listings set status = 'approved' where id = $1`, [listing])

  const confirm: Call = [
    first,
    'update verified_sales set buyer_confirmed = true where buyer_id = $1',
    [first],
  ]
  expect(verdicts(await atOnce(sell(listing, seller, second), confirm))).toEqual(['ok', 'ok'])
  expect(
    await asOwner('select quantity_sold, sale_confirmation_status from listings where id = $1', [listing]),
  ).toEqual([{ quantity_sold: 1, sale_confirmation_status: 'pending' }])
})
