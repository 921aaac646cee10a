import pg from 'pg'
import { readSchema } from '../../local-backend/database/schema.ts'
import { startPostgres } from '../../scripts/postgres.ts'

/** Starts one server for the whole run. The schema is in `template1`, and so in every new database. */
export default async function startServer() {
  const { folder, stop } = startPostgres()
  const client = new pg.Client({ host: folder, user: 'postgres', database: 'template1' })
  try {
    await client.connect()
    for (const { name, sql } of readSchema()) {
      await client.query(sql).catch((error: Error) => {
        throw new Error(`${name}: ${error.message}`, { cause: error })
      })
    }
    await client.end()
  } catch (error) {
    await client.end()
    stop()
    throw error
  }
  process.env.TEST_POSTGRES = folder
  return stop
}
