import { expect, test } from 'vitest'
import { type Call, openRaceTrack, verdicts } from '../race-track.ts'

const { addMember, makeListing, atOnce, asOwner } = await openRaceTrack()

test('of two sales of one listing, one is recorded', async () => {
  const seller = await addMember()
  const listing = await makeListing(seller, { quantity_total: 2, quantity_available: 2 })
  const sellTo = (buyer: string): Call => [
    seller,
    `insert into verified_sales (listing_id, seller_id, buyer_id, final_price, transaction_type)
     values ($1, $2, $3, 900, 'meetup')`,
    [listing, seller, buyer],
  ]
  const outcomes = await atOnce(sellTo(await addMember()), sellTo(await addMember()))
  expect(verdicts(outcomes)).toEqual(['ok', 'This listing is already marked as sold.'])
  expect(await asOwner('select quantity_sold from listings where id = $1', [listing])).toEqual([
    { quantity_sold: 1 },
  ])
})
