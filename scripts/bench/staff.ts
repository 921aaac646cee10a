/*
 * Times the same set of staff reads against two marketplaces and reports them side by side. For
 * each size, `timeReads` starts a backend, fills it, runs the reads as an admin and stops it
 * again. `readsOf` names the queries, and these names join the results of the two sizes.
 * `storeActivity` shapes its rows so that the filtered lists have something to find.
 */
import { setTimeout } from 'node:timers/promises'
import type { SupabaseClient } from '@supabase/supabase-js'
import type { Database } from '../../local-backend/database/database.ts'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { storeManyListings } from './many-listings.ts'
import { formatTime, measureMedian } from './measure.ts'

/** Measures how fast the staff console's tabs load in a small marketplace and in a large one. */
export async function benchStaff(): Promise<string[]> {
  // The sizes run one after the other, so that they don't compete for the machine.
  const few = await timeReads(2000, 2000)
  const many = await timeReads(100_000, 200_000)
  // Both maps take their keys from `readsOf`, so every name in `many` also exists in `few`.
  return [...many].map(
    ([name, time]) =>
      `console, ${name}: ${formatTime(few.get(name)!)} with 2,000 listings, ${formatTime(time)} with 100,000`,
  )
}

/**
 * The listings must be stored before the activity, which ends by updating some of them by id to
 * make them flagged or pinned.
 */
async function timeReads(listings: number, messages: number) {
  const backend = await startTestBackend()
  const admin = await backend.createUser({ staffRole: 'admin' })
  await storeManyListings(backend.database, listings)
  await storeActivity(backend.database, listings, messages)
  // Waits until connections that timed out during the inserts have closed.
  await setTimeout(500)
  const times = new Map<string, number>()
  // The reads run in turn, as the admin, so that none is slowed down by another.
  for (const [name, read] of Object.entries(readsOf(backend.clientFor(admin.id)))) {
    times.set(name, await measureMedian(read, 15))
  }
  await backend.stop()
  return times
}

/** Returns the reads of the console's tabs, with their filters, orders, limits and joins. */
function readsOf(client: SupabaseClient): Record<string, () => PromiseLike<unknown>> {
  // Returns a query that has not been sent: it goes out only when awaited, so callers can still
  // add filters to it.
  const newest = (table: string, joins: string, limit: number) =>
    client
      .from(table)
      .select(`id, created_at, ${joins}`)
      .order('created_at', { ascending: false })
      .limit(limit)
      .throwOnError()
  // A sale refers to `profiles` twice, as seller and as buyer, so the join has to name its foreign
  // key. For the buyer, this gives `buyer:profiles!verified_sales_buyer_id_fkey (username)`.
  const person = (table: string, column: string) => `${column}:profiles!${table}_${column}_id_fkey (username)`
  const listings = () =>
    newest('listings', `listing_images (image_url), ${person('listings', 'seller')}`, 100)
  const sales = (limit: number) =>
    newest(
      'verified_sales',
      `${person('verified_sales', 'seller')}, ${person('verified_sales', 'buyer')}`,
      limit,
    )
  const live = (columns: string) => client.from('listings').select(columns).throwOnError()

  // Each entry is a function, so that every timed run builds and sends a new query. The keys
  // become the labels in the report.
  return {
    'statistics and queue counts': () =>
      Promise.all([
        client.rpc('get_admin_stats').throwOnError(),
        ...['seller-verifications', 'breaker-applications', 'disputes'].map((_queue) =>
          client.rpc('count_waiting', { _queue }).throwOnError(),
        ),
      ]),
    analytics: () => client.rpc('get_admin_analytics').throwOnError(),
    'most viewed': () =>
      live('title, listing_images (image_url)')
        .eq('status', 'approved')
        .order('view_count', { ascending: false })
        .limit(8),
    pending: () => listings().in('status', ['pending', 'needs_review']),
    flagged: () => listings().is('is_suspicious', true),
    active: () => listings().eq('status', 'approved'),
    sold: () => listings().eq('status', 'sold'),
    'all sales': () => sales(200),
    // In the small marketplace, 2,000 sales are stored and every 30th is rejected. That makes 66,
    // enough to fill the limit of 50.
    disputes: () => sales(50).eq('buyer_rejected', true),
    'trust abuse': () => sales(50).filter('suspicion_flags', 'neq', '{}'),
    reports: () =>
      client
        .from('reports')
        .select(`*, ${person('reports', 'reporter')}`)
        .eq('status', 'open')
        .order('escalated', { ascending: false })
        .order('created_at', { ascending: false })
        .limit(100)
        .throwOnError(),
    users: () => newest('profiles', 'username', 100),
    log: () => newest('moderation_logs', person('moderation_logs', 'admin'), 200),
    // `storeActivity` gives a priority of 100 to the listings of its first ten events, which this
    // read finds.
    pins: () => live('title').gt('showcase_priority', 0).order('showcase_priority', { ascending: false }),
    'search for a pin that finds nothing': () =>
      live('title')
        .ilike('title', '%missingno%')
        .in('status', ['approved', 'reserved'])
        .is('sold_at', null)
        .limit(15),
  }
}

/**
 * Adds data for the lists that are measured, which is enough to fill them at both sizes. As the worst case
 * for the analytics, every message is from the last two weeks.
 */
async function storeActivity(database: Database, listings: number, messages: number) {
  // The `replica` role skips ordinary triggers and foreign key checks until the commit, which
  // keeps the bulk inserts fast and lets them refer to members that have no profile. Events are
  // spread evenly over 14 days: about ten minutes apart for 2,000 messages, six seconds for
  // 200,000. Member and peer are seven sellers apart, so nobody deals with themselves.
  // `some_events` holds a fifth as many events as there are listings, but at least 2,000: 2,000
  // for the small size and 20,000 for the large one.
  await database.exec(`
    begin;
    set local session_replication_role = replica;
    create temporary table events on commit drop as
    select n, md5('listing ' || n)::uuid as listing, md5('seller ' || n % 2000 + 1)::uuid as member,
      md5('seller ' || (n + 7) % 2000 + 1)::uuid as peer, now() - n * interval '14 days' / ${messages} as at
    from generate_series(1, ${messages}) n;
    create temporary view some_events as select * from events where n <= greatest(${listings} / 5, 2000);

    insert into public.messages (sender_id, recipient_id, body, created_at) select member, peer, 'Still available?', at from events;
    insert into public.wishlists (user_id, listing_id) select member, md5('listing ' || (n * n::bigint) % 1999 + 1)::uuid from some_events on conflict do nothing;
    insert into public.search_events (query, created_at) select 'card ' || n % 500, at from some_events;
    insert into public.reports (listing_id, reporter_id, reason, created_at) select listing, member, 'scam', at from some_events where n % 10 = 0;
    insert into public.moderation_logs (admin_id, action, target_type, created_at) select member, 'report_resolved', 'report', at from some_events;
    insert into public.verified_sales (seller_id, buyer_id, title, game, category, final_price, transaction_type,
      buyer_confirmed, buyer_rejected, suspicion_flags, created_at)
    select member, peer, 'Card', 'pokemon', 'singles', 100, 'meetup', n % 30 <> 0, n % 30 = 0,
      case when n % 31 = 0 then '{repeat_pair}' else '{}' end::text[], at from some_events;
    update public.listings l set is_suspicious = true, showcase_priority = case when n <= 10 then 100 else 0 end
    from events where l.id = listing and n <= 150;
    drop view some_events;
    commit;
  `)
  // Runs on its own after the commit, because PostgreSQL refuses `vacuum` inside a transaction.
  await database.exec('vacuum analyze')
}
