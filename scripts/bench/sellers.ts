import type { Database } from '../../local-backend/database/database.ts'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { openSite } from './full-marketplace.ts'
import { formatTime, measureMedian } from './measure.ts'

const SMALL = '00000000-0000-4000-8000-000000000001'
const LARGE = '00000000-0000-4000-8000-000000000002'

/**
 * Measures how a seller's page slows down with more listings and reviews, and the trust figures with more
 * messages.
 */
export async function benchSellers(): Promise<string[]> {
  const { render, timeVisit } = await openSite(storeSellers)
  // Warms up the server: otherwise, the first page would look slow.
  await measureMedian(() => render(`/seller/${SMALL}`), 150)
  const timePage = async (id: string) => {
    const path = `/seller/${id}`
    const drawn = await measureMedian(() => render(path))
    const read = async (tab: string) =>
      (await timeVisit(`${path}?tab=${tab}`)).reduce((sum, { time }) => sum + time, 0)
    return `${formatTime(drawn)} on the server, then ${formatTime(await read('listings'))} of reads (${formatTime(await read('reviews'))} for the reviews)`
  }
  return [
    `a seller with 20 listings and 20 reviews: ${await timePage(SMALL)}`,
    `a seller with 5,000 listings and 2,000 reviews: ${await timePage(LARGE)}`,
    `among 2,000 messages: ${await timeTrust(2000)}`,
    `among 200,000 messages: ${await timeTrust(200_000)}`,
  ]
}

/** Adds both sellers, and 200 others with 100 listings each. A fifth of all listings is sold. */
async function storeSellers(database: Database) {
  await database.exec(`
    begin;
    set local session_replication_role = replica;
    create temporary table sellers (id, listings, reviews) on commit drop as
    select md5('seller ' || n)::uuid, 100, 10 from generate_series(1, 200) n
    union all values ('${SMALL}'::uuid, 20, 20), ('${LARGE}', 5000, 2000);
    insert into public.profiles (id, username, display_name) select id, left(md5(id::text), 12), 'Seller' from sellers;
    insert into public.trust_tallies (user_id, sales, reviews, stars) select id, reviews, reviews, reviews * 5 from sellers;

    insert into public.listings (seller_id, title, category, game, condition, price, status, created_at, thumbnail_url)
    select id, 'Card ' || n, 'singles', 'pokemon', 'near_mint', 100 + n, case when n % 5 = 0 then 'sold' else 'approved' end,
      now() - n * interval '1 hour', 'http://127.0.0.1:9/' || n || '.webp'
    from sellers, generate_series(1, listings) n;
    insert into public.transaction_reviews (sale_id, reviewer_id, reviewee_id, reviewer_role, stars, comment, created_at)
    select gen_random_uuid(), md5('seller ' || n % 200 + 1)::uuid, id, 'buyer', 5, 'As described.', now() - n * interval '1 hour'
    from sellers, generate_series(1, reviews) n;
    commit;
  `)
  await database.exec('vacuum analyze')
}

/**
 * Measures how long it takes to read a seller's trust figures, and to send the seller a message. The seller
 * has received all earlier messages, half of them from the same buyer.
 */
async function timeTrust(messages: number): Promise<string> {
  const backend = await startTestBackend()
  const [seller, buyer] = [(await backend.createUser()).id, (await backend.createUser()).id]
  await backend.database.exec(`
    begin;
    set local session_replication_role = replica;
    insert into public.messages (sender_id, recipient_id, body)
    select case when n % 2 = 0 then '${buyer}' else md5('buyer ' || n / 40)::uuid end, '${seller}', 'Still available?'
    from generate_series(1, ${messages}) n;
    insert into public.first_contacts select distinct sender_id, recipient_id, now() from public.messages;
    commit;
  `)
  await backend.database.exec('vacuum analyze')

  const client = backend.clientFor(buyer)
  const message = { sender_id: buyer, recipient_id: seller, body: 'And now?' }
  const reading = await measureMedian(() =>
    client.from('user_trust_stats').select().eq('user_id', seller).throwOnError(),
  )
  const sending = await measureMedian(() => client.from('messages').insert(message).throwOnError())
  await backend.stop()
  return `trust figures ${formatTime(reading)}, sending a message ${formatTime(sending)}`
}
