import { setTimeout } from 'node:timers/promises'
import { runnerImport } from 'vite'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { format, measureMedian } from './measure.ts'

type Reads = Record<string, () => Promise<unknown>>

const decks = (first: number, last: number) => `
  insert into saved_decks (user_id, deck_name, deck_json, visibility, updated_at)
  select md5('member 1')::uuid, 'Deck ' || n, jsonb_build_object('list', '1 OP01-00' || n % 9 + 1 || E'\\n' || (
    select string_agg('4 OP01-' || lpad(((n * 7 + line * 5) % 110 + 10)::text, 3, '0'), E'\\n') from generate_series(1, 14) line
  )), 'public', now() - n * interval '1 minute'
  from generate_series(${first}, ${last}) n;`

/**
 * Returns SQL that adds listings and sales. The first 40 rows belong to two of the cards that the bench
 * reads. The others are for 2,400 more One Piece cards and as many Pokémon cards, which share their sets and
 * numbers with those two. A tenth of the rows also get an auction and an LF post.
 */
const offers = (first: number, last: number) => `
  create temporary table offers on commit drop as
  select n, md5('member ' || n % 200)::uuid as member, now() - n * interval '1 minute' as time, card.*
  from generate_series(${first}, ${last}) n,
    lateral (select lpad((n / 2 % 16 + 1)::text, 2, '0') as set, n / 32 % 150 + 1 as number) place,
    lateral (select 'OP' || set || '-' || lpad(number::text, 3, '0') as code) printed,
    lateral (
      select 'one_piece', 'Roronoa Zoro OP01-025', 'OP-01', 'OP01-025' where n <= 20
      union all select 'pokemon', 'Charizard base1-4 4/102', 'Base', '4/102' where n between 21 and 40
      union all select 'one_piece', left(md5(code), 9) || ' ' || code, 'OP-' || set, code
        where n > 40 and n % 2 = 0 and code <> 'OP01-025'
      union all select 'pokemon', left(md5(code), 9) || ' ' || number || '/1' || set, 'Set ' || set, number || '/1' || set
        where n > 40 and n % 2 = 1
    ) card (game, title, set_name, card_number);
  insert into listings (seller_id, title, game, category, condition, set_name, card_number, price, status, created_at)
  select member, title, game, 'singles', 'near_mint', set_name, card_number, 50 + n * 7907 % 50000, 'approved', time from offers;
  insert into verified_sales (title, game, category, set_name, card_number, final_price, transaction_type, buyer_confirmed, verified_at)
  select title, game, 'singles', set_name, card_number, 500, 'meetup', true, time from offers;
  insert into auctions (seller_id, title, game, category, condition, language, starting_bid, ends_at)
  select member, title, game, 'singles', 'near_mint', 'english', 1, time + interval '1 year' from offers where n % 20 < 2;
  insert into lf_posts (user_id, title, game, category, created_at)
  select member, title, game, 'single', time from offers where n % 20 < 2;`

const BASICS = `
  insert into profiles (id, username, display_name)
  select md5('member ' || n)::uuid, 'member' || n, 'Member' from generate_series(0, 199) n;
  insert into dozad_cards (code, name, type, effect)
  select 'OP01-' || lpad(n::text, 3, '0'), 'Card ' || n, case when n < 10 then 'LEADER' else 'CHARACTER' end,
    '[On Play] Look at 5 cards from the top of your deck.' from generate_series(1, 120) n;`

/** Measures whether the deck meta and the card hubs open as fast in a large marketplace as in a small one. */
export async function benchCardHubs(): Promise<string[]> {
  const backend = await startTestBackend()
  process.env.VITE_SUPABASE_URL = backend.url
  process.env.VITE_SUPABASE_PUBLISHABLE_KEY = backend.publishableKey
  const { module } = await runnerImport<typeof import('./card-hub-reads')>(
    './scripts/bench/card-hub-reads.ts',
    {
      resolve: { tsconfigPaths: true },
    },
  )
  const groups: [string, Reads][] = [
    [`With 200 and ${format(20_000)} decks`, module.DECK_READS],
    ...Object.entries(module.HUB_READS).map(([card, reads]): [string, Reads] => [
      `With ${format(2000)} and ${format(100_000)} listings and sales, ${card}`,
      reads,
    ]),
  ]

  async function measureAfter(sql: string) {
    await backend.database.exec(`begin; set local session_replication_role = replica; ${sql} commit;`)
    await backend.database.exec('vacuum analyze')
    // Waits until connections that went stale during the inserts have closed.
    await setTimeout(100)
    const times = new Map<Reads[string], string>()
    for (const read of groups.flatMap(([, reads]) => Object.values(reads))) {
      times.set(read, (await measureMedian(read)).toFixed(1))
    }
    return times
  }

  try {
    const young = await measureAfter(BASICS + decks(1, 200) + offers(1, 2000))
    const grown = await measureAfter(decks(201, 20_000) + offers(2001, 100_000))
    return groups.map(([title, reads]) => {
      const times = Object.entries(reads).map(
        ([name, read]) => `${name} ${young.get(read)} and ${grown.get(read)} ms`,
      )
      return `${title}: ${times.join(', ')}`
    })
  } finally {
    await backend.stop()
  }
}
