/*
 * Points the importers at a test backend and a mock Scrydex through environment variables, and
 * returns the means to steer the mock and read the database. Call it at the top level of a test
 * file, because it registers the hooks that reset both for each test and stop them at the end.
 */
import { afterAll, afterEach, beforeEach, vi } from 'vitest'
import { startMock } from '../../../../local-backend/providers/mock-provider.ts'
import { scrydexMock } from '../../../../local-backend/providers/scrydex/scrydex.ts'
import { startTestBackend } from '../../../../local-backend/testing/start-test-backend.ts'

/**
 * Starts a backend and a mock provider for one test file. Every test starts with credentials and empty
 * Scrydex tables.
 */
export async function startScrydex() {
  const [backend, provider] = await Promise.all([startTestBackend(), startMock(scrydexMock)])
  Object.assign(process.env, provider.settings, {
    SUPABASE_URL: backend.url,
    SUPABASE_SERVICE_ROLE_KEY: backend.serviceRoleKey,
  })
  const sql = async <Row = Record<string, unknown>>(text: string) =>
    (await backend.database.asOwner((query) => query(text))).rows as Row[]
  // An underscore matches any character in LIKE, hence the escapes.
  const tables = await sql<{ tablename: string }>(
    `select tablename from pg_tables where tablename like '%\\_scrydex\\_%'`,
  )

  beforeEach(async () => {
    provider.reset()
    await sql(`truncate ${tables.map((table) => table.tablename).join()} cascade`)
    // Truncating removed the settings rows as well, so both games get their defaults back.
    await sql('insert into pokemon_scrydex_settings default values')
    await sql('insert into riftbound_scrydex_settings default values')
  })
  afterEach(() => vi.unstubAllEnvs())
  afterAll(() => Promise.all([backend.stop(), provider.stop()]))

  return {
    provider,
    sql,
    // `from` may include a where clause. `Number` also copes with a count that arrives as text.
    count: async (from: string) => Number((await sql(`select count(*) from ${from}`))[0]!.count),
    /** Makes the provider return these items for the next request. */
    answerWith: (data: unknown, more?: object) =>
      provider.addFault({ when: [], answer: { body: { data, ...more } } }),
  }
}
