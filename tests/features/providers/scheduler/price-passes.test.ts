/*
 * Runs the scheduled Pokémon and Riftbound price passes, the manual sync of one set and the
 * webhook receiver against a provider that can be told to fail. One backend serves all tests here,
 * and beforeEach writes two sets per game and a daily interval, so that the older lane and the
 * Riftbound pass are due. A test changes settings or adds a fault, calls a pass, and then compares
 * both the returned report and the rows left in the database. The counts rely on tables that hold
 * no rows of an earlier test.
 */
import { createHmac } from 'node:crypto'
import { beforeEach, expect, test, vi } from 'vitest'
import { asRecord, asRecords } from '@/lib/providers/lenient-readers'
import { receiveScrydexEvent } from '@/lib/providers/scrydex/webhook.server'
import {
  estimateLane,
  readPokemonStatus,
  syncOneSet,
} from '@/lib/providers/sync-automation/pokemon-controls.server'
import {
  runPokemonAutoLaneTick,
  runPokemonAutoTick,
} from '@/lib/providers/sync-automation/pokemon-lanes.server'
import { runRiftboundAutoTick } from '@/lib/providers/sync-automation/riftbound-pass.server'
import { startScrydex } from '../scrydex/scrydex-backend'

const { provider, sql, count } = await startScrydex()
const readSettings = async () => (await sql('select * from pokemon_scrydex_settings'))[0]

// The release dates decide the order in the tests below: si2 and SIS are the newer sets of their
// games. SIR is older but pinned, so when it comes before SIS, the pin is the reason.
beforeEach(async () => {
  await sql(`insert into pokemon_scrydex_expansions (expansion_id, release_date, sync_lane)
    values ('si2', '2019-06-01', 'older'), ('si1', '2019-03-01', 'older')`)
  await sql(`insert into riftbound_scrydex_expansions (expansion_id, release_date, priority_pin)
    values ('SIR', '2024-03-01', true), ('SIS', '2024-06-01', false)`)
  await sql(
    `update pokemon_scrydex_settings set older_auto_sync_interval = 'daily', older_max_cards_per_run = 70`,
  )
  await sql(`update riftbound_scrydex_settings set auto_price_interval = 'daily', include_latest_sets = true`)
})

test('a lane stays within its card budget, moves only its own cursor, and then waits', async () => {
  // The 70 cards are spent in order: 30 finish the first set, whose next page is 1 again, and the
  // remaining 40 become the page size for the second, which continues at page 2. At ten prices a
  // card this makes 700.
  expect(await runPokemonAutoTick()).toMatchObject({
    priority: { reason: 'disabled' },
    pricesImported: 700,
    sets: [
      { cards_processed: 30, next_page: 1 },
      { page_size_requested: 40, next_page: 2 },
    ],
  })
  expect(
    await count('pokemon_scrydex_expansions where older_cursor_page = 2 and auto_price_cursor_page is null'),
  ).toBe(1)
  // Both requests are booked on the lane's own counter, and the lock is released at the end of the
  // pass.
  expect(await readSettings()).toMatchObject({
    older_requests_today: 2,
    requests_today: 0,
    older_auto_sync_in_progress: false,
  })
  expect(await runPokemonAutoTick()).toMatchObject({ ran: false, older: { reason: 'not_due' } })
  expect(await estimateLane('older')).toMatchObject({ candidateSetsCount: 0, totalLaneSets: 2 })

  // Without a next date the lane is due again, but the estimate above found no candidate set, so
  // the pass runs and makes no request.
  await sql('update pokemon_scrydex_settings set older_next_auto_sync_at = null')
  expect(await runPokemonAutoTick()).toMatchObject({ ran: true, requestsMade: 0 })
})

test.each([
  ['pokemon', 'older_max_requests_per_run', () => runPokemonAutoLaneTick('older', { force: true }), 'si2'],
  ['riftbound', 'max_requests_per_run', () => runRiftboundAutoTick({ force: true }), 'SIS'],
])(
  'if there are more %s sets than a pass may request, they take turns, even if one fails',
  async (game, limit, run, first) => {
    await sql(`update ${game}_scrydex_settings set ${limit} = 1`)
    // With both sets pinned, the pin no longer decides who goes first, and Riftbound has to take
    // turns by other means.
    await sql('update riftbound_scrydex_expansions set priority_pin = true')
    await provider.addFault({ when: [first], times: 2, answer: { status: 500 } })
    const turns = []
    // With one request allowed, each pass can add one set, so four passes give the order of four
    // turns.
    for (const _ of [1, 2, 3, 4]) turns.push(...asRecords(asRecord(await run()).sets))
    const [failed, other, again, otherAgain] = turns.map((set) => set.expansion_id)
    // A failed turn must count as a turn. Otherwise the failing set would come first again in the
    // second pass and keep the other one waiting.
    expect([failed, again]).toEqual([first, first])
    expect([other, otherAgain]).not.toContain(first)
  },
)

test('a pinned Riftbound set comes first in every pass', async () => {
  const passes = [await runRiftboundAutoTick({ force: true }), await runRiftboundAutoTick({ force: true })]
  expect(passes).toMatchObject(Array(2).fill({ sets: [{ reason: 'pinned' }, { reason: 'latest' }] }))
})

test('Riftbound takes the pinned before the latest, and a cut page fails its set alone', async () => {
  await provider.addFault({ when: ['SIR'], line: 'cut' })
  // The cut page leaves SIR at page 1 for another attempt, while SIS still gets its 300 prices,
  // ten for each of 30 cards. The failed set is not included in requestsMade.
  expect(await runRiftboundAutoTick()).toMatchObject({
    requestsMade: 1,
    sets: [
      { reason: 'pinned', status: 'error', next_page: 1 },
      { reason: 'latest', prices_updated: 300 },
    ],
  })
  expect(
    await count(
      'riftbound_scrydex_expansions where last_error is not null and auto_price_cursor_page is null',
    ),
  ).toBe(1)
})

test.each([runPokemonAutoTick, runRiftboundAutoTick])('of two calls at once, one runs (%#)', async (tick) => {
  const results = await Promise.all([tick(), tick()])
  // Which call wins is open, so the results are sorted; as strings, "false" comes before "true".
  expect(results.map((result) => result.ran).sort()).toEqual([false, true])
})

test("forced passes leave another pass's lock alone, and count all their requests", async () => {
  await sql(
    'update pokemon_scrydex_settings set older_auto_sync_in_progress = true, older_auto_sync_started_at = now()',
  )
  // Two passes at once with two requests each must add up to 4. If each wrote back a total that it
  // had read at its start, one pass could overwrite the other's and leave 2.
  await Promise.all([1, 2].map(() => runPokemonAutoLaneTick('older', { force: true })))
  expect(await readSettings()).toMatchObject({ older_requests_today: 4, older_auto_sync_in_progress: true })
})

test('a lane backs off after three failed passes, until a forced one succeeds', async () => {
  // Without a key the passes fail. It has to be restored before the last forced pass, whose
  // success resets the failure count and the last error.
  vi.stubEnv('SCRYDEX_API_KEY', '')
  for (const _ of [1, 2, 3]) await runPokemonAutoLaneTick('older', { force: true })
  expect(await runPokemonAutoLaneTick('older')).toMatchObject({ reason: 'backoff' })
  vi.unstubAllEnvs()
  await runPokemonAutoLaneTick('older', { force: true })
  expect(await readSettings()).toMatchObject({ older_consecutive_failures: 0, older_last_error: null })
})

test('a job whose server died is shown as interrupted after half an hour', async () => {
  await sql(`insert into pokemon_scrydex_sync_jobs (job_type, status, started_at)
    values ('expansion_cards', 'running', now() - interval '31 minutes'), ('expansion_prices', 'running', now())`)
  // The job begun just now is listed first and still counts as running; the one begun 31 minutes
  // ago is past the limit.
  expect((await readPokemonStatus()).recentJobs).toMatchObject([
    { status: 'running' },
    { status: 'error', error_message: 'Interrupted' },
  ])
})

test('one set is synced during a pause, and is not counted', async () => {
  await sql('update pokemon_scrydex_settings set older_emergency_paused = true')
  expect(await syncOneSet('si1')).toEqual({ ok: true, lane: 'older', cards: 100, prices: 1000 })
  expect(await readSettings()).toMatchObject({ older_requests_today: 0 })
  await expect(syncOneSet('none')).rejects.toThrow('Set not found')
})

const sign = (body: string) => createHmac('sha256', 'shared').update(body).digest('hex')
/**
 * Builds the timestamped form of the signature: the time in seconds is signed together with the
 * body, as "time.body", and is sent along as t. One minute of age is accepted below, six minutes
 * are not.
 */
function signAt(minutesAgo: number, body: string) {
  const time = Math.floor(Date.now() / 1000) - 60 * minutesAgo
  return `t=${time},v1=${sign(`${time}.${body}`)}`
}

// Ids that are not strings are skipped, so "a", 1, "b" makes two jobs. A list inside data wins
// over expansion_id outside it, even when the list is empty. The default signature has the prefix
// sha256=, but bare hex is accepted too; upper case is not. An empty signature is passed on as it
// is, because a default parameter replaces undefined alone.
test.each<[body: string, status: number, jobs: number, signature?: string]>([
  ['{"type":"prices","expansion_ids":["a",1,"b"]}', 200, 2],
  ['{"data":{"expansion_ids":[]},"expansion_id":"a"}', 200, 0],
  ['{"data":{"expansion_id":"a"}}', 200, 1],
  ['null', 200, 0],
  ['', 200, 0, sign('')],
  ['{', 400, 0],
  ['{}', 401, 0, sign('{}').toUpperCase()],
  ['{}', 401, 0, ''],
  ['{"data":{"expansion_ids":["base1"]}}', 200, 1, signAt(1, '{"data":{"expansion_ids":["base1"]}}')],
  ['{}', 401, 0, signAt(6, '{}')],
])('the webhook responds to %j with %i', async (body, status, jobs, signature = `sha256=${sign(body)}`) => {
  vi.stubEnv('SCRYDEX_WEBHOOK_SECRET', 'shared')
  // x-signature is correct in each case, so the 401 answers also show that it does not make up for
  // a wrong or empty x-scrydex-signature.
  const headers = { 'x-scrydex-signature': signature, 'x-signature': sign(body) }
  const answer = await receiveScrydexEvent(new Request('http://app', { method: 'POST', body, headers }))
  expect(answer.status).toBe(status)
  expect(await count('pokemon_scrydex_webhook_events')).toBe(status === 200 ? 1 : 0)
  expect(await count(`pokemon_scrydex_sync_jobs where status = 'queued'`)).toBe(jobs)
})

test('an event whose jobs are refused is not kept either, so that the provider sends it again', async () => {
  vi.stubEnv('SCRYDEX_WEBHOOK_SECRET', 'shared')
  vi.spyOn(console, 'error').mockReturnValue()
  // The constraint lets the event through and refuses its job, so the count of 0 at the end shows
  // that storing the two succeeds or fails as one.
  await sql(`alter table pokemon_scrydex_sync_jobs add constraint refusal check (expansion_id <> 'refused')`)
  const body = '{"expansion_id":"refused"}'
  const headers = { 'x-signature': sign(body) }
  const answer = await receiveScrydexEvent(new Request('http://app', { method: 'POST', body, headers }))
  expect([answer.status, await answer.text()]).toEqual([500, 'DB error'])
  expect(await count('pokemon_scrydex_webhook_events')).toBe(0)
})
