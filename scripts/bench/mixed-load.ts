/*
 * Puts a mixed load of HTTP requests on the backend, which runs in a process of its own, first
 * with the embedded database and then with a Postgres server. For each, `startSite` fills and
 * closes the database, starts the backend on it and returns functions that share its tokens and a
 * running request number. That number decides who asks and for what, so the mix is the same for
 * both. After the normal load, the Postgres server also faces costly reads and floods, and each
 * site is stopped before the next starts.
 */
import { fork } from 'node:child_process'
import { createHash } from 'node:crypto'
import { once } from 'node:events'
import { join } from 'node:path'
import { signToken } from '../../local-backend/auth/jwt.ts'
import type { Database } from '../../local-backend/database/database.ts'
import { openDatabase } from '../../local-backend/database/open-database.ts'
import { openServerDatabase } from '../../local-backend/database/open-server-database.ts'
import { readSettings } from '../../local-backend/settings.ts'
import { LISTING_COLUMNS, TILE_COLUMNS } from '../../src/lib/listings/listing-columns.ts'
import { findFreePort } from '../ports.ts'
import { startPostgres } from '../postgres.ts'
import { benchFloods } from './floods.ts'
import { storeManyListings } from './many-listings.ts'
import { format, makeBenchFolder } from './measure.ts'

const CLIENTS = 32
const SECONDS = 10
const LISTINGS = 100_000
/**
 * Equals the number of sellers that `storeManyListings` creates. The auctions belong to the first
 * of them, so there can't be more auctions than members.
 */
const MEMBERS = 2000
const AUCTIONS = 1000

/**
 * The column lists become part of a URL, so their spaces and line breaks are removed.
 */
const TILE = TILE_COLUMNS.replaceAll(/\s/g, '')
const LISTING = `${LISTING_COLUMNS.replaceAll(/\s/g, '')},listing_images(*),profiles!listings_seller_id_fkey(id,username)`
const NEWEST = 'order=listed_at.desc,id.desc'
const GAMES = ['pokemon', 'one_piece', 'gundam', 'lorcana']

/**
 * Returns the n-th request of the load. Half of the requests browse listings; the rest open a listing, send a
 * message or place a bid.
 */
function chooseRequest(n: number): [path: string, body?: object] {
  // The same n also selects the token in `ask`, so the sender or bidder named in a body is the
  // member who is signed in.
  const member = idOf('seller', n, MEMBERS)
  switch (n % 10) {
    case 5:
    case 6:
    case 7:
      return [`listings?select=${LISTING}&id=eq.${idOf('listing', n * 7, LISTINGS)}`]
    case 8:
      return [
        'messages',
        { sender_id: member, recipient_id: idOf('seller', n + 1, MEMBERS), body: 'Still available?' },
      ]
    // The auction's number runs one ahead of the bidder's, so nobody bids on an auction of their
    // own: n = 9 makes seller 10 bid 109 on the auction of seller 11. When n = 1009 returns to
    // that auction, it offers 1,109, more than before.
    case 9:
      return ['bids', { auction_id: idOf('auction', n + 1, AUCTIONS), bidder_id: member, amount: 100 + n }]
    default:
      return [
        `browse_listings?select=${TILE}&game=eq.${GAMES[n % 4]}&status=in.(approved,reserved)&${NEWEST}&limit=24`,
      ]
  }
}

/** Reads that scan all listings, unlike those of any page. The last one runs until the statement timeout. */
const COSTLY = [
  `browse_listings?select=*&search_text=ilike.*q*z*&order=title&limit=1000`,
  `browse_listings?select=*&or=(title.ilike.*a*b*c*,search_text.ilike.*x*y*z*,location.ilike.*q*)&order=search_text.desc`,
  `listings?select=${LISTING}&order=description,title.desc&limit=1000`,
  `listings?select=id&or=(${Array.from({ length: 900 }, (_, n) => `description.ilike.*${n}q*`)})`,
]

/** The hostile clients: eleven members, given by number, and two visitors, given by IP address. */
const HOSTILE = [...Array(11).keys(), '198.51.100.7', '198.51.100.8']
/** How many costly reads each hostile client sends concurrently. */
const AT_ONCE = 10

/**
 * Measures how many requests the backend handles with each database. With the Postgres server, it also
 * measures how long others wait while hostile clients send costly reads.
 */
export async function benchMixedLoad(): Promise<string[]> {
  const server = startPostgres({ isDurable: true })
  process.once('exit', server.stop)
  const lines: string[] = []
  for (const [name, url] of [
    ['Embedded', ''],
    ['Postgres server', `postgres://postgres@/postgres?host=${server.folder}`],
  ] as const) {
    const site = await startSite(url)
    // Warms up for a second, without using the result. The measured load continues with the next
    // request numbers.
    await site.load(1)
    const { rate, slowest, refused } = await site.load(SECONDS)
    lines.push(
      `${name}, ${CLIENTS} clients: ${format(rate)} requests a second, 99 % within ${format(slowest)} ms, ${refused} refused`,
    )
    // An empty URL stands for the embedded database, which skips both of these. They run one after
    // the other, since arguments are evaluated in order.
    if (url) lines.push(await site.attack(), await benchFloods(site.settings))
    await site.stop()
  }
  return lines
}

async function startSite(databaseUrl: string) {
  const env = {
    ...process.env,
    DATA_DIR: join(makeBenchFolder(), 'data'),
    BACKEND_PORT: String(await findFreePort()),
    DATABASE_URL: databaseUrl,
    // `npm start` sets the same value.
    UV_THREADPOOL_SIZE: '8',
  }
  const settings = readSettings(env)
  const { database } = databaseUrl
    ? await openServerDatabase(databaseUrl, storeSite)
    : await openDatabase(settings.dataDir, storeSite)
  // Lets go of the database before the backend process opens the same data.
  await database.close()
  const backend = fork('local-backend/main.ts', { env, stdio: ['ignore', 'ignore', 'inherit', 'ipc'] })
  process.once('exit', () => backend.kill())
  // The first message over the IPC channel is the sign that the backend is ready; the 'ipc' entry
  // in `stdio` makes that channel possible.
  await once(backend, 'message')

  // Tokens are signed in advance with the secret that the backend reads from the same environment,
  // so no sign-in takes part in the load. They expire far in the future.
  const tokens = Array.from({ length: MEMBERS }, (_, n) =>
    signToken(
      { sub: idOf('seller', n, MEMBERS), role: 'authenticated', exp: 4_000_000_000 },
      settings.jwtSecret,
    ),
  )
  /** Sends a request from a member, given by number, or from a visitor, given by IP address. */
  async function ask(who: number | string, [path, body]: [path: string, body?: object]) {
    const started = performance.now()
    const answer = await fetch(`${settings.url}/rest/v1/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: {
        apikey: settings.publishableKey,
        ...(typeof who === 'string'
          ? { 'x-forwarded-for': who }
          : { authorization: `Bearer ${tokens[who % MEMBERS]}` }),
      },
      body: body && JSON.stringify(body),
    })
    // Reads the answer to its end, so that the time covers the whole transfer and the connection
    // is free for another request.
    await answer.arrayBuffer()
    // Any status outside 200 to 299 counts as refused, whatever the reason.
    return { time: performance.now() - started, isRefused: !answer.ok }
  }

  let asked = 0
  async function load(seconds: number) {
    const end = performance.now() + seconds * 1000
    const answers: Awaited<ReturnType<typeof ask>>[] = []
    const work = async () => {
      while (performance.now() < end) {
        // Is taken before anything is awaited, so no two of the concurrent workers send the same
        // request.
        const n = asked++
        answers.push(await ask(n, chooseRequest(n)))
      }
    }
    // Each worker waits for its answer before it asks again, so at most `CLIENTS` requests are
    // open. Those begun before the end are still awaited and counted.
    await Promise.all(Array.from({ length: CLIENTS }, work))
    const times = answers.map(({ time }) => time).sort((a, b) => a - b)
    return {
      rate: answers.length / seconds,
      slowest: times[Math.floor(times.length * 0.99)]!,
      refused: answers.filter(({ isRefused }) => isRefused).length,
    }
  }

  async function attack() {
    const end = performance.now() + SECONDS * 1000
    // Makes 13 × 10 = 130 loops. Each begins with a different costly read than its neighbour, so
    // all four kinds run side by side.
    const hostile = HOSTILE.flatMap((who) =>
      Array.from({ length: AT_ONCE }, async (_, client) => {
        for (let n = client; performance.now() < end; n++) await ask(who, [COSTLY[n % COSTLY.length]!])
      }),
    )
    // Member 99 and this address are not among the hostile clients. Multiplying by ten makes n %
    // 10 zero, so both only browse listings and the visitor never needs a token.
    const longest = await Promise.all(
      [99, '203.0.113.9'].map(async (who) => {
        const times: number[] = []
        while (performance.now() < end) times.push((await ask(who, chooseRequest(asked++ * 10))).time)
        return format(Math.max(...times))
      }),
    )
    // Waits for the last costly reads, so they don't disturb the measurement that follows.
    await Promise.all(hostile)
    return `While 11 members and 2 visitors send ${AT_ONCE} costly reads each at once, another member's read takes at most ${longest[0]} ms, and another visitor's ${longest[1]} ms`
  }

  const stop = async () => {
    backend.kill()
    await once(backend, 'exit')
  }
  return { settings, load, attack, stop }
}

async function storeSite(database: Database) {
  // Must come first, because the update below changes the profiles that it stores, and the
  // auctions refer to them.
  await storeManyListings(database, LISTINGS)
  await database.exec(`
    begin;
    set local session_replication_role = replica;
    update public.profiles set verified = true;
    insert into public.auctions (id, seller_id, title, game, category, condition, language, starting_bid, ends_at)
    select md5('auction ' || n)::uuid, md5('seller ' || n)::uuid, 'Card ' || n, 'pokemon', 'singles', 'near_mint',
      'english', 1, now() + interval '1 day'
    from generate_series(1, ${AUCTIONS}) n;
    commit;
  `)
  await database.exec('vacuum analyze')
}

/** Returns the id of the n-th row of a kind. */
function idOf(kind: string, n: number, count: number): string {
  // Counts from 1 like the SQL, and starts over after `count`: with 2,000 sellers, n = 0 and n =
  // 2000 both give 'seller 1'. The dashes turn the digest into the text form of the UUID that
  // Postgres makes from the same MD5.
  const digest = createHash('md5')
    .update(`${kind} ${(n % count) + 1}`)
    .digest('hex')
  return digest.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}
