import type { Database } from './database.ts'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE

/** What the hosted backend does by itself: the jobs of pg_cron and the upkeep of its tables. */
export function scheduleWork(database: Database) {
  const run = (sql: string) => () =>
    database.exec(sql).catch((error) => console.error(`[backend] "${sql}" failed:`, error))
  setInterval(run('select private.release_expired_holds()'), MINUTE).unref()
  setInterval(run('select private.add_listing_views()'), MINUTE).unref()
  // Without it the planner knows nothing of the tables, and old versions of rows stay for good.
  setTimeout(run('vacuum analyze'), MINUTE).unref()
  setInterval(run('vacuum analyze'), DAY).unref()
}
