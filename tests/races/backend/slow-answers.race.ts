import { setTimeout as sleep } from 'node:timers/promises'
import { expect, test } from 'vitest'
import { type Call, errorsOrOk, openRaceDatabase } from '../race-database.ts'

const { addMember, insert, makeListing, as, asOwner, atOnce } = await openRaceDatabase()
const [seller, ana, ben, carl] = [
  await addMember({ verified: true }),
  await addMember({ verified: true }),
  await addMember({ verified: true }),
  await addMember({ verified: true }),
]
const listing = await makeListing(seller)
const repriced = await makeListing(seller, { auto_pricing_status: 'active' })
const lugia = {
  seller_id: seller,
  title: 'Lugia V',
  game: 'pokemon',
  category: 'singles',
  condition: 'near_mint',
  language: 'english',
  starting_bid: 500,
  ends_at: '2999-01-01',
}
const auction = await insert('auctions', lugia)
const endedAuction = await insert('auctions', { ...lugia, ends_at: '2026-01-01' })
const bid = (bidder: string, amount: number): Call => [
  bidder,
  'insert into bids (auction_id, bidder_id, amount) values ($1, $2, $3)',
  [auction, bidder, amount],
]

const lfPost = await insert('lf_posts', {
  user_id: seller,
  title: 'Mew',
  game: 'pokemon',
  category: 'single',
})
await insert('lf_follows', { user_id: ana, lf_post_id: lfPost })

const countSessions = async (state: string) =>
  (await asOwner(`select from pg_stat_activity where datname = current_database() and ${state}`)).length
const isAsleep = async () => (await countSessions(`wait_event = 'PgSleep'`)) > 0

/** Makes a change whose response takes two seconds, and resolves as soon as the row is written. */
async function startSlowly([caller, sql, values]: Call) {
  const slow = as(caller, `with change as (${sql} returning id) select pg_sleep(2) from change`, values)
  while (!(await isAsleep())) await sleep(5)
  return { slow }
}

// A client that writes a row chooses what the response contains, and so how long it takes. Its locks must not
// block others for that time.
test.each<[string, Call, Call]>([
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
  [
    'change of a listing',
    [seller, 'update listings set price = price where id = $1', [repriced]],
    ['service_role', 'select apply_repricing(id, updated_at) from listings where id = $1', [repriced]],
  ],
  [
    'deletion of an LF follow',
    [ana, 'delete from lf_follows where user_id = $1', [ana]],
    [seller, `update lf_posts set status = 'found' where id = $1`, [lfPost]],
  ],
  [
    'correction of an auction',
    ['service_role', 'update auctions set title = title where id = $1', [endedAuction]],
    [null, 'select settle_ended_auctions()'],
  ],
  [
    'change of one listing among many',
    [seller, 'update listings set price = price where id = $1', [listing]],
    ['service_role', `select reidentify_cards('pokemon', 'listings')`],
  ],
])('a %s with a slow response keeps nobody else waiting', async (_what, change, other) => {
  const { slow } = await startSlowly(change)
  const outcome = await as(...other)
  expect([await isAsleep(), ...errorsOrOk([outcome, await slow])]).toEqual([true, 'ok', 'ok'])
})

test('the highest bidder cannot lock an auction by updating the id of their profile', async () => {
  const own: Call = [ana, 'update profiles set id = id where id = $1', [ana]]
  await as(...bid(ana, 700))
  expect(errorsOrOk(await atOnce(own, bid(ben, 800)))).toEqual(['permission denied for table profiles', 'ok'])
})

const write = (from: string, to: string, about: string | null = null): Call => [
  from,
  `insert into messages (sender_id, recipient_id, listing_id, body) values ($1, $2, null, 'Hi'), ($1, $3, $4, 'Hi')`,
  [from, seller, to, about],
]
const confirm = (buyer: string): Call => [
  buyer,
  'update verified_sales set buyer_confirmed = true where buyer_id = $1',
  [buyer],
]
const offer = (buyer: string, listing: string): Call => [buyer, 'select make_offer($1, 900)', [listing]]

type Rows = Record<'locked' | 'reserved' | 'popular' | 'wish', string>
const touch = ({ locked }: Rows): Call => [ana, 'update listings set price = price where id = $1', [locked]]

// Columns: a slow request by Ana, which locks a row; a second request, which may have to wait for that row;
// and a third one, which must not have to wait for the second, although both may write rows that concern the
// same seller.
test.each<[string, (rows: Rows) => Call, (rows: Rows) => Call, (rows: Rows) => Call]>([
  [
    'writes to two members',
    ({ locked }) => [ana, 'delete from listings where id = $1', [locked]],
    ({ locked }) => write(ana, ben, locked),
    () => write(carl, ben),
  ],
  ['confirms two sales', touch, () => confirm(ben), ({ popular }) => offer(carl, popular)],
  [
    'reserves a listing',
    touch,
    ({ locked }) => [ana, 'select reserve_listing($1, 24)', [locked]],
    ({ reserved }) => offer(carl, reserved),
  ],
  [
    'looks at many LF posts',
    ({ wish }) => [ana, 'update lf_posts set status = status where id = $1', [wish]],
    ({ wish }) => [
      ben,
      `insert into user_interest_signals (user_id, signal_type, target_id)
       select $1, 'view_lf', post from unnest($2::uuid[]) as post`,
      [ben, [lfPost, ...Array(19).fill(wish)]],
    ],
    () => [seller, 'update lf_posts set status = status where id = $1', [lfPost]],
  ],
])('a member who %s and has to wait keeps nobody else waiting', async (_what, change, waiting, other) => {
  const rows = {
    locked: await makeListing(ana),
    reserved: await makeListing(seller, { status: 'reserved', reserved_until: '2026-01-01' }),
    popular: await makeListing(seller, { quantity_total: 9, quantity_available: 9 }),
    wish: await insert('lf_posts', { user_id: ana, title: 'Mew', game: 'pokemon', category: 'single' }),
  }
  const facts = {
    title: 'Mew',
    game: 'pokemon',
    category: 'singles',
    final_price: 100,
    transaction_type: 'shipped',
  }
  await insert('verified_sales', { ...facts, seller_id: ana, buyer_id: ben, listing_id: rows.locked })
  await insert('verified_sales', { ...facts, seller_id: seller, buyer_id: ben, listing_id: rows.popular })

  const { slow } = await startSlowly(change(rows))
  let isDone = false
  const blocked = as(...waiting(rows)).then(() => {
    isDone = true
  })
  while (!isDone && (await countSessions(`wait_event_type = 'Lock'`)) === 0) await sleep(5)
  const outcome = await as(...other(rows))
  expect([await isAsleep(), outcome.error]).toEqual([true, undefined])
  await Promise.all([slow, blocked])
})
