/*
 * Compares the coverage reports at two table sizes, then measures the page imports on the tables
 * that this has filled. The app's code is loaded through Vite after `process.env` points at the
 * test backend and the mock provider. `storeExpansions` and `countRequests` also serve the
 * scheduler bench. While an import runs, `findSlowestRead` keeps reading one card by its key,
 * which shows how long others wait for the database.
 */
import { runnerImport } from 'vite'
import { startMock } from '../../local-backend/providers/mock-provider.ts'
import { scrydexMock } from '../../local-backend/providers/scrydex/scrydex.ts'
import { startTestBackend, type TestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { format, formatTime, measureMedian } from './measure.ts'

/**
 * A type import is erased, so the module itself is loaded only by `runnerImport`, once the
 * settings are in place.
 */
type Imports = typeof import('./scrydex-imports')

/** Each expansion has 200 cards with ten prices each. */
const PRICES_PER_EXPANSION = 2000
const FEW_EXPANSIONS = 10
const MANY_EXPANSIONS = 100

/**
 * Measures how the coverage report slows down as the price tables grow, how many requests the import of a
 * page takes, and how long other reads wait during an import.
 */
export async function benchScrydex(): Promise<string[]> {
  const [backend, provider] = await Promise.all([startTestBackend(), startMock(scrydexMock)])
  Object.assign(process.env, provider.settings, {
    SUPABASE_URL: backend.url,
    SUPABASE_SERVICE_ROLE_KEY: backend.serviceRoleKey,
  })
  const { module } = await runnerImport<Imports>('./scripts/bench/scrydex-imports.ts', {
    resolve: { tsconfigPaths: true },
  })
  try {
    const lines: string[] = []
    for (const [game, read] of Object.entries(module.COVERAGE_READS)) {
      await storeExpansions(backend, game, 1, FEW_EXPANSIONS)
      const few = await measureMedian(read, 5)
      // Continues after the first batch, so that no id is stored twice: expansions 1 to 10 give
      // 20,000 prices, and 11 to 100 bring them to 200,000.
      await storeExpansions(backend, game, FEW_EXPANSIONS + 1, MANY_EXPANSIONS)
      const many = await measureMedian(read, 5)
      const [from, to] = [FEW_EXPANSIONS, MANY_EXPANSIONS].map((count) =>
        format(count * PRICES_PER_EXPANSION),
      )
      lines.push(
        `Scrydex coverage of ${game}: ${formatTime(few)} with ${from} prices, ${formatTime(many)} with ${to}`,
      )
    }
    for (const [name, importPage] of Object.entries(module.PAGE_IMPORTS)) {
      const small = await countRequests(backend, () => importPage(10))
      const large = await countRequests(backend, () => importPage(100))
      const time = await measureMedian(() => importPage(100), 5)
      // The import starts when this argument is evaluated, so it is already under way when the
      // first read is sent. The card that is read, `bench1-1`, comes from the Lorcana round of the
      // loop above.
      const slowest = await findSlowestRead(backend, importPage(100))
      lines.push(
        `A page of ${name}: ${small} backend requests for 10 cards, ${large} for 100, which take ${formatTime(time)}; the slowest read by key meanwhile ${formatTime(slowest)}`,
      )
    }
    return lines
  } finally {
    await Promise.all([backend.stop(), provider.stop()])
  }
}

/**
 * Stores expansions `first` to `last`, both included. Ids follow from the numbers: card 7 of
 * expansion 3 is `bench3-7`, so calls for the same game need ranges that don't overlap. The cross
 * join of 200 cards, two variants and five conditions gives the 2,000 prices per expansion.
 */
export function storeExpansions(backend: TestBackend, game: string, first: number, last: number) {
  const cards = `generate_series(${first}, ${last}) expansion, generate_series(1, 200) card`
  const cardId = `'bench' || expansion || '-' || card`
  // Pokémon prices have no `expansion_id`, unlike those of the other games.
  const [columns, expansionId] =
    game === 'pokemon'
      ? ['variant, market_price', '']
      : ['variant_name, market_usd, expansion_id', `, 'bench' || expansion`]
  // `analyze` renews the planner's statistics, so that the next measurement is planned for the new
  // table sizes.
  return backend.database.exec(`
    insert into ${game}_scrydex_expansions (expansion_id)
    select 'bench' || expansion from generate_series(${first}, ${last}) expansion;
    insert into ${game}_scrydex_cards (scrydex_id, expansion_id) select ${cardId}, 'bench' || expansion from ${cards};
    insert into ${game}_scrydex_prices (scrydex_card_id, condition, price_type, ${columns})
    select ${cardId}, condition, 'raw', variant, 5 ${expansionId}
    from ${cards}, unnest('{normal,foil}'::text[]) variant, unnest('{NM,LP,MP,HP,DM}'::text[]) condition;
    analyze;
  `)
}

/**
 * Counts the calls of the global `fetch` that go to the backend while `run` is pending; those to
 * the provider pass through uncounted. Runs must not overlap, because they would count each
 * other's requests and could restore the wrong function.
 */
export async function countRequests(backend: TestBackend, run: () => Promise<unknown>) {
  const send = globalThis.fetch
  let requests = 0
  globalThis.fetch = (address, options) => {
    if (String(address).startsWith(backend.url)) requests++
    return send(address, options)
  }
  // Restores `fetch` on failure too, and the error still reaches the caller.
  await run().finally(() => {
    globalThis.fetch = send
  })
  return requests
}

/** Returns the time of the slowest read by key during `work`: both share the database's one connection. */
async function findSlowestRead(backend: TestBackend, work: Promise<unknown>) {
  let isWorking = true
  let slowest = 0
  const done = work.finally(() => {
    isWorking = false
  })
  // The flag can change only while the loop awaits, so at least one read is timed, however short
  // the import.
  while (isWorking) {
    const read = backend.serviceClient
      .from('lorcana_scrydex_cards')
      .select('name')
      .eq('scrydex_id', 'bench1-1')
    // The median of a single run is that run's own time, so a slow read isn't hidden by faster
    // ones.
    slowest = Math.max(slowest, await measureMedian(() => read.throwOnError(), 1))
  }
  await done
  return slowest
}
