/*
 * Repricing passes compete with each other and with a reservation. Each pass hands over the
 * updated_at it has read, and the tests expect it to change nothing once another call has changed
 * the listing. listLinked prepares a listing at 1000 and a pass that would set it to 900.
 */
import { expect, test } from 'vitest'
import { type Call, openRaceDatabase } from '../race-database.ts'

const { addMember, makeListing, asOwner, atOnce } = await openRaceDatabase()

async function listLinked() {
  const seller = await addMember()
  const id = await makeListing(seller, {
    pricing_mode: 'market_linked',
    market_link_update_mode: 'live_auto_update',
    market_link_percentage: 100,
    market_link_min_floor: 100,
    market_reference_card_id: 'swsh7-215',
    market_reference_php: 1000,
    auto_pricing_status: 'active',
  })
  // Read as text because pg turns a timestamp into a Date, which drops the microseconds, and the
  // value is passed back to the database.
  const [read] = await asOwner('select updated_at::text from listings where id = $1', [id])
  const reprice: Call = [
    'service_role',
    'select apply_repricing($1, $2, 900, 900) as done',
    [id, read?.updated_at],
  ]
  return { seller, id, reprice }
}

test('the passes of two servers change a price once', async () => {
  const { id, reprice } = await listLinked()
  expect((await atOnce(reprice, reprice)).map(({ rows }) => rows[0]?.done)).toEqual([true, false])
  expect(await asOwner('select from listing_price_history where listing_id = $1', [id])).toHaveLength(1)
})

test('a pass does not change the price of a listing that is being reserved', async () => {
  const { seller, id, reprice } = await listLinked()
  // The reservation goes first, so the pass comes too late and the price stays at 1000.
  await atOnce([seller, 'select reserve_listing($1, 24)', [id]], reprice)
  expect(await asOwner('select status, price::int from listings where id = $1', [id])).toEqual([
    { status: 'reserved', price: 1000 },
  ])
})
