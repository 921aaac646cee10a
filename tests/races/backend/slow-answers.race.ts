import { randomUUID } from 'node:crypto'
import { setTimeout as sleep } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { type Call, openRaceTrack, verdicts } from '../race-track.ts'

const { addMember, insert, makeListing, as, asOwner } = await openRaceTrack()
const [seller, ana, ben] = [
  await addMember({ verified: true }),
  await addMember({ verified: true }),
  await addMember({ verified: true }),
]
const listing = await makeListing(seller)
const auction = await insert('auctions', {
  seller_id: seller,
  title: 'Lugia V',
  game: 'pokemon',
  category: 'singles',
  condition: 'near_mint',
  language: 'english',
  starting_bid: 500,
  ends_at: '2999-01-01',
})
const photo = `${seller}/1.jpg`
await asOwner(`insert into storage.objects (bucket_id, name, version) values ('listing-images', $1, $2)`, [
  photo,
  randomUUID(),
])

const bid = (bidder: string, amount: number): Call => [
  bidder,
  'insert into bids (auction_id, bidder_id, amount) values ($1, $2, $3)',
  [auction, bidder, amount],
]

// Whoever writes a row chooses what comes back, and how long that takes.
test.each<[string, Call, Call]>([
  [
    'photo of an auction',
    [
      seller,
      `insert into auction_images (auction_id, image_url, role, display_order) values ($1, $2, 'front', 0)`,
      [auction, `http://localhost/storage/v1/object/public/listing-images/${photo}`],
    ],
    [ben, 'insert into auction_watches (auction_id, user_id) values ($1, $2)', [auction, ben]],
  ],
  ['bid', bid(ana, 600), bid(ben, 500)],
  [
    'sale',
    [
      seller,
      `insert into verified_sales (listing_id, seller_id, buyer_id, final_price, transaction_type)
       values ($1, $2, $3, 900, 'meetup')`,
      [listing, seller, ana],
    ],
    [ben, 'select make_offer($1, 900)', [listing]],
  ],
  [
    'change of a listing',
    [seller, 'update listings set price = price where id = $1', [listing]],
    [null, 'select increment_listing_views($1)', [listing]],
  ],
])('a %s whose answer takes long keeps nobody waiting', async (_what, [caller, sql, values], other) => {
  let isAnswered = false
  const slow = as(
    caller,
    `with change as (${sql} returning id) select pg_sleep(2) from change`,
    values,
  ).finally(() => {
    isAnswered = true
  })
  const isAsleep = `select from pg_stat_activity where wait_event = 'PgSleep' and datname = current_database()`
  while (!isAnswered && (await asOwner(isAsleep)).length === 0) await sleep(5)
  const outcome = await as(...other)
  expect([isAnswered, ...verdicts([outcome, await slow])]).toEqual([false, 'ok', 'ok'])
})
