import type { SupabaseClient } from '@supabase/supabase-js'
import { startTestBackend, type TestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { format, formatTime, measureMedian } from './measure.ts'

const NEWEST_FIRST = { ascending: false }

const openAuctions = (client: SupabaseClient) =>
  client.from('auctions').select().eq('status', 'active').limit(60)

/** The requests that the community pages send. */
const REQUESTS = {
  'auctions ending soon': (client) => openAuctions(client).order('ends_at'),
  'new auctions': (client) => openAuctions(client).order('created_at', NEWEST_FIRST),
  'highest bids': (client) =>
    openAuctions(client).order('current_bid', { ascending: false, nullsFirst: false }),
  'most watched': (client) => openAuctions(client).order('watch_count', { ascending: false }),
  'no reserve': (client) => openAuctions(client).eq('no_reserve', true).order('ends_at'),
  'Buy It Now': (client) => openAuctions(client).not('buy_now_price', 'is', null).order('ends_at'),
  'LF board': (client) =>
    client.from('lf_posts').select().eq('status', 'open').order('created_at', NEWEST_FIRST).limit(50),
  'breaks feed': (client) =>
    client
      .from('breaks')
      .select('*, breaker:profiles!breaks_breaker_id_fkey(username, display_name)')
      .neq('status', 'removed')
      .order('ends_at', NEWEST_FIRST)
      .limit(60),
  'a settlement with nothing due': (client) => client.rpc('settle_ended_auctions'),
} satisfies Record<string, (client: SupabaseClient) => unknown>

/** Measures whether lists slow down as their tables grow, and bids as an auction's history grows. */
export async function benchCommunity(): Promise<string[]> {
  const [small, large] = [await openWith(2000), await openWith(200_000)]
  const lines: string[] = []
  for (const [name, request] of Object.entries(REQUESTS)) {
    const time = ({ backend, member }: typeof small) => {
      const client = backend.clientFor(member)
      return measureMedian(() => request(client).throwOnError())
    }
    lines.push(
      `${name}: ${formatTime(await time(small))} at 2,000 rows, ${formatTime(await time(large))} at 200,000`,
    )
  }
  for (const bids of [10, 10_000]) {
    lines.push(
      `a bid after ${format(bids)} others: ${formatTime(await timeBid(large.backend, large.member, bids))}`,
    )
  }
  await Promise.all([small.backend.stop(), large.backend.stop()])
  return lines
}

/**
 * Starts a backend with this number of auctions, LF posts and breaks each, all by 200 members. Half of the
 * auctions and posts are open.
 */
async function openWith(rows: number) {
  const backend = await startTestBackend()
  const member = (await backend.createUser()).id
  await backend.database.exec(`
    begin;
    set local session_replication_role = replica;
    update public.profiles set verified = true;
    insert into public.profiles (id, username, display_name)
    select md5('member ' || n)::uuid, 'member' || n, 'Member' from generate_series(0, 199) n;
    create temporary table numbers on commit drop as
    select n, md5('member ' || n % 200)::uuid as member, n * interval '1 second' as age from generate_series(1, ${rows}) n;

    insert into public.auctions (id, seller_id, title, game, category, condition, language, starting_bid, current_bid,
      buy_now_price, no_reserve, watch_count, status, created_at, ends_at)
    select md5('auction ' || n)::uuid, member, 'Card ' || n, 'pokemon', 'singles', 'near_mint', 'english', 1,
      nullif(n % 997, 0), case when n % 5 = 0 then 5000 end, n % 3 = 0, n % 41,
      case when n % 2 = 0 then 'active' else 'ended' end, now() - age,
      now() + (age + interval '1 hour') * case when n % 2 = 0 then 1 else -1 end
    from numbers;
    insert into public.lf_posts (user_id, title, game, category, urgent, status, created_at)
    select member, 'Card ' || n, 'pokemon', 'single', n % 7 = 0, case when n % 2 = 0 then 'open' else 'found' end, now() - age
    from numbers;
    insert into public.breaks (breaker_id, title, platform, stream_url, status, ends_at)
    select member, 'Break ' || n, 'twitch', 'https://streams.example/' || n, 'ended', now() - age from numbers;
    commit;
  `)
  await backend.database.exec('vacuum analyze')
  return { backend, member }
}

async function timeBid(backend: TestBackend, bidder_id: string, bids: number): Promise<number> {
  await backend.database.exec(`
    begin;
    set local session_replication_role = replica;
    insert into public.bids (auction_id, bidder_id, amount)
    select md5('auction ${bids}')::uuid, md5('member ' || n % 200)::uuid, n from generate_series(1, ${bids}) n;
    commit;
    analyze public.bids;
  `)
  const client = backend.clientFor(bidder_id)
  const { data } = await client
    .from('auctions')
    .select('id')
    .eq('title', `Card ${bids}`)
    .single()
    .throwOnError()
  let amount = 20_000
  return measureMedian(() =>
    client.from('bids').insert({ auction_id: data.id, bidder_id, amount: amount++ }).throwOnError(),
  )
}
