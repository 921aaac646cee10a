import { setTimeout } from 'node:timers/promises'
import { runnerImport } from 'vite'
import { startTestBackend, type TestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { storeManyListings } from './many-listings.ts'
import { format, formatTime, measureMedian } from './measure.ts'

const ALERTED_VARIANTS = 50

/** A sale for each listing, and an auction with a bid and an LF post for every tenth. */
const TRADE = `
  insert into verified_sales (listing_id, seller_id, title, game, category, set_name, card_number, final_price,
    transaction_type, buyer_confirmed, verified_at)
  select id, seller_id, title, game, category, set_name, card_number, price, 'meetup', true, created_at from listings;
  insert into auctions (id, seller_id, title, game, category, condition, language, starting_bid, bid_count, created_at, ends_at)
  select id, seller_id, title, game, category, condition, language, 1, view_count, created_at, now() + (now() - created_at)
  from listings where view_count % 10 = 0;
  insert into bids (auction_id, bidder_id, amount, created_at) select id, seller_id, 5, created_at from auctions;
  insert into lf_posts (user_id, title, game, category, created_at)
  select seller_id, title, game, 'single', created_at from auctions;
  insert into card_price_alerts (user_id, card_code, rarity_section, alert_type)
  select md5('seller 1')::uuid, 'OP01-' || n, 'SR', 'new_ath' from generate_series(1, ${ALERTED_VARIANTS}) n;`

/** Adds this number of prices to each variant with an alert, and to nine times as many without one. */
const history = (points: number) => `
  insert into op_yuyutei_price_history (card_code, rarity_section, price_yen, captured_at)
  select 'OP01-' || n, 'SR', 500, now() - point * interval '6 hours'
  from generate_series(1, ${ALERTED_VARIANTS * 10}) n, generate_series(1, ${points}) point;`

/** Measures whether feed, highlights, market pages and search stay fast as the marketplace grows. */
export async function benchDiscovery(): Promise<string[]> {
  const [small, large] = [await measureWith(2000, 100), await measureWith(100_000, 1000)]
  return [
    ...[...small.reads].map(
      ([name, time]) =>
        `${name}: ${formatTime(time)} with 2,000 listings and sales, ${formatTime(large.reads.get(name)!)} with 100,000`,
    ),
    `The alert job over ${ALERTED_VARIANTS} variants: ${format(small.job)} ms with 100 prices each, ${format(large.job)} ms with 1,000`,
  ]
}

async function measureWith(listings: number, points: number) {
  const backend = await startTestBackend()
  try {
    const { READS, evaluateAllPriceAlerts } = await loadReads(backend)
    await storeManyListings(backend.database, listings)
    await backend.database.exec(
      `begin; set local session_replication_role = replica; ${TRADE} ${history(points)} commit;`,
    )
    await backend.database.exec('vacuum analyze')
    // Waits until connections that went stale during the inserts have closed.
    await setTimeout(100)

    const reads = new Map<string, number>()
    for (const [name, read] of Object.entries(READS)) reads.set(name, await measureMedian(read, 20))
    return { reads, job: await measureMedian(evaluateAllPriceAlerts, 3) }
  } finally {
    await backend.stop()
  }
}

async function loadReads({ url, publishableKey, serviceRoleKey }: TestBackend) {
  Object.assign(process.env, {
    VITE_SUPABASE_URL: url,
    VITE_SUPABASE_PUBLISHABLE_KEY: publishableKey,
    SUPABASE_URL: url,
    SUPABASE_SERVICE_ROLE_KEY: serviceRoleKey,
  })
  const path = './scripts/bench/discovery-reads.ts'
  return (await runnerImport<typeof import('./discovery-reads')>(path, { resolve: { tsconfigPaths: true } }))
    .module
}
