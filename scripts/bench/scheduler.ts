/*
 * Starts a test backend and a mock provider, points `process.env` at both, and only then loads the
 * lane code through Vite. The requests of one idle tick are counted first, on the nearly empty
 * database. The same forced pass is then timed before and after the price table grows. Both
 * servers stop at the end, even if a measurement throws.
 */
import { runnerImport } from 'vite'
import { startMock } from '../../local-backend/providers/mock-provider.ts'
import { scrydexMock } from '../../local-backend/providers/scrydex/scrydex.ts'
import { startTestBackend } from '../../local-backend/testing/start-test-backend.ts'
import { formatTime, measureMedian } from './measure.ts'
import { countRequests, storeExpansions } from './scrydex.ts'

type Lanes = typeof import('../../src/lib/providers/sync-automation/pokemon-lanes.server')

/** Measures the requests of a tick that is not due, and how a pass slows down as the price table grows. */
export async function benchScheduler(): Promise<string[]> {
  const [backend, provider] = await Promise.all([startTestBackend(), startMock(scrydexMock)])
  Object.assign(process.env, provider.settings, {
    SUPABASE_URL: backend.url,
    SUPABASE_SERVICE_ROLE_KEY: backend.serviceRoleKey,
  })
  const { module: lanes } = await runnerImport<Lanes>(
    './src/lib/providers/sync-automation/pokemon-lanes.server.ts',
    { resolve: { tsconfigPaths: true } },
  )
  const measurePass = () => measureMedian(() => lanes.runPokemonAutoLaneTick('priority', { force: true }), 7)
  try {
    // Both schedules lie a day ahead, so the tick counted next finds neither lane due.
    await backend.database.exec(`
      insert into pokemon_scrydex_expansions (expansion_id, sync_lane) values ('si2', 'priority');
      update pokemon_scrydex_settings set auto_sync_interval = 'daily', next_auto_sync_at = now() + '1 day',
        older_auto_sync_interval = 'daily', older_next_auto_sync_at = now() + '1 day';
    `)
    const reads = await countRequests(backend, () => lanes.runPokemonAutoTick())
    // Read before the passes below, so that it covers the tick alone.
    const asked = (await provider.listRequests()).length
    await storeExpansions(backend, 'pokemon', 1, 1)
    const few = await measurePass()
    // Starts at 2 because expansion 1 is already stored. At 2,000 prices per expansion, the table
    // grows from 2,000 rows to 200,000.
    await storeExpansions(backend, 'pokemon', 2, 100)
    const many = await measurePass()
    return [
      `A Pokémon tick that is not due: ${reads} backend requests for two lanes, ${asked} to the provider`,
      `A pass over 300 prices: ${formatTime(few)} with 2,000 stored, ${formatTime(many)} with 200,000`,
    ]
  } finally {
    await Promise.all([backend.stop(), provider.stop()])
  }
}
