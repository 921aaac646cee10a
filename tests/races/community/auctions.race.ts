import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, insert, atOnce, as, asOwner } = await openRaceDatabase()

const ENDED = 'This auction has ended.'
const SETTLE: Call = [null, 'select settle_ended_auctions()']

async function openAuction() {
  const join = () => addMember({ verified: true })
  const [seller, ana, ben] = [await join(), await join(), await join()]
  const id = await insert('auctions', {
    seller_id: seller,
    title: 'Lugia V',
    game: 'pokemon',
    category: 'singles',
    condition: 'near_mint',
    language: 'english',
    starting_bid: 500,
    buy_now_price: 2000,
    ends_at: '2999-01-01',
  })
  const bid = (bidder: string, amount: number, isBuyNow = false): Call => [
    bidder,
    'insert into bids (auction_id, bidder_id, amount, is_buy_now) values ($1, $2, $3, $4)',
    [id, bidder, amount, isBuyNow],
  ]
  const runOut: Call = ['service_role', 'update auctions set ends_at = clock_timestamp() where id = $1', [id]]

  /** Returns the auction's current state, after checking that it agrees with the bids. */
  async function readBooks() {
    const [books] = await asOwner(
      `select status, current_bid::int, highest_bidder_id, bid_count, winner_id, sold_price::int from auctions where id = $1`,
      [id],
    )
    const bids = await asOwner(
      'select amount::int, bidder_id from bids where auction_id = $1 and not removed order by 1 desc',
      [id],
    )
    expect(books).toMatchObject({
      bid_count: bids.length,
      current_bid: bids[0]?.amount ?? null,
      highest_bidder_id: bids[0]?.bidder_id ?? null,
    })
    return books
  }
  const readClosingNews = () =>
    asOwner(
      `select type, user_id from notifications
       where link = $1 and type in ('auction_won', 'auction_ended_seller') order by type`,
      [`/auctions/${id}`],
    )
  return { id, seller, ana, ben, bid, runOut, readBooks, readClosingNews }
}

test.each([
  [600, 600, false],
  [700, 600, false],
  [600, 700, true],
])('after a bid of %i, one of %i at the same moment is accepted: %s', async (first, second, isAccepted) => {
  const { ana, ben, bid, readBooks } = await openAuction()
  expect(errorsOrOk(await atOnce(bid(ana, first), bid(ben, second)))).toEqual([
    'ok',
    isAccepted ? 'ok' : expect.stringContaining('must be higher'),
  ])
  expect(await readBooks()).toMatchObject({ highest_bidder_id: isAccepted ? ben : ana })
})

test.each(['bid', 'ban'])(
  'a member who is suspended at the moment of their bid does not lead: %s first',
  async (first) => {
    const { ana, bid, readBooks } = await openAuction()
    const ban: Call = ['service_role', 'update profiles set banned = true where id = $1', [ana]]
    await atOnce(...(first === 'bid' ? [bid(ana, 600), ban] : [ban, bid(ana, 600)]))
    expect(await readBooks()).toMatchObject({ highest_bidder_id: null })
  },
)

test("members who bid on two auctions in opposite order don't block other bids", async () => {
  const [first, second] = [await openAuction(), await openAuction()]
  const bidOn = (ids: string[]): Call => [
    first.ana,
    'insert into bids (auction_id, bidder_id, amount) select unnest($1::uuid[]), auth.uid(), 600',
    [ids],
  ]
  const crossed = atOnce(
    bidOn([first.id, second.id]),
    bidOn([second.id, first.id]),
    first.bid(first.ben, 700),
  )
  expect(errorsOrOk(await crossed)).toEqual([
    expect.stringContaining('too much at once'),
    expect.stringContaining('too much at once'),
    'ok',
  ])
})

test('a Buy It Now shuts out a second one and a higher bid', async () => {
  const { ana, ben, bid, readBooks, readClosingNews } = await openAuction()
  const outcomes = await atOnce(bid(ana, 2000, true), bid(ben, 2000, true), bid(ben, 5000))
  expect(errorsOrOk(outcomes)).toEqual(['ok', ENDED, ENDED])
  expect(await readBooks()).toMatchObject({ status: 'ended', winner_id: ana, sold_price: 2000 })
  expect(await readClosingNews()).toHaveLength(2)
})

test('a Buy It Now does not undercut the bid that came just before it', async () => {
  const { ana, ben, bid, readBooks } = await openAuction()
  await atOnce(bid(ana, 2500), bid(ben, 2000, true))
  expect(await readBooks()).toMatchObject({ status: 'active', highest_bidder_id: ana })
})

test('a bid that began before the end and gets its turn after it is too late', async () => {
  const { ana, bid, readBooks } = await openAuction()
  // The auction ends after the bid's transaction began. Compared with now(), which is when the transaction
  // began, the bid would still be in time.
  const [, sql, values] = bid(ana, 600)
  await asOwner(`create function run_out(_id uuid) returns uuid language sql security definer as
    $$ update auctions set ends_at = clock_timestamp() where id = _id returning id $$`)
  expect((await as(ana, sql.replace('$1', 'run_out($1)'), values)).error).toBe(ENDED)
  expect(await readBooks()).toMatchObject({ bid_count: 0 })
})

test('concurrent settlements close an auction once, without a bid that is not stored before its end', async () => {
  const { id, seller, ana, ben, bid, readBooks, readClosingNews } = await openAuction()
  await as(...bid(ana, 500))
  const endsIn = `update auctions set ends_at = clock_timestamp() + interval '1 second' where id = $1`
  const waitForEnd: Call = [
    'service_role',
    'select pg_sleep_until(ends_at) from auctions where id = $1',
    [id],
  ]
  await asOwner(endsIn, [id])
  const [lastBid] = await atOnce(bid(ben, 600), waitForEnd, SETTLE, SETTLE)

  expect(lastBid!.error).toBe(ENDED)
  expect(await readBooks()).toMatchObject({ status: 'ended', winner_id: ana, sold_price: 500 })
  expect(await readClosingNews()).toEqual([
    { type: 'auction_ended_seller', user_id: seller },
    { type: 'auction_won', user_id: ana },
  ])
})

test('of two sales of one auction, one is recorded', async () => {
  const { id, seller, ana, bid, runOut } = await openAuction()
  await as(...bid(ana, 500))
  await as(...runOut)
  await as(...SETTLE)
  const sell: Call = [
    seller,
    `insert into verified_sales (source, auction_id, seller_id, buyer_id, final_price, transaction_type)
     values ('auction', $1, $2, $3, 500, 'shipped')`,
    [id, seller, ana],
  ]
  expect(errorsOrOk(await atOnce(sell, sell))).toEqual(['ok', expect.stringContaining('already sent')])
})
