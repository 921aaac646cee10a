import type { Database } from './database.ts'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE

/** Schedules what Supabase does by itself: the jobs of pg_cron and the maintenance of the tables. */
export function scheduleDatabaseJobs(database: Database, isEmbedded: boolean) {
  const run = (sql: string) => () =>
    database.exec(sql).catch((error) => console.error(`[backend] "${sql}" failed:`, error))
  setInterval(run('select private.release_expired_holds()'), MINUTE).unref()
  setInterval(run('select private.add_listing_views()'), MINUTE).unref()
  if (!isEmbedded) return
  // The embedded Postgres has no autovacuum. Without this, the planner would have no statistics, and old
  // versions of rows would never be removed.
  setTimeout(run('vacuum analyze'), MINUTE).unref()
  setInterval(run('vacuum analyze'), DAY).unref()
}
