import { randomUUID } from 'node:crypto'
import pg from 'pg'

/** The socket folder of the Postgres server that `npm run test:races` has started, if that is running. */
export const testServer = process.env.TEST_POSTGRES

/**
 * Creates a database and returns its URL. In the tests of access rules and races, it contains the schema from
 * the start, because `template1` does.
 */
export async function createTestDatabase(): Promise<string> {
  const addressOf = (database: string) => `postgres://postgres@/${database}?host=${testServer}`
  const name = `test_${randomUUID().replaceAll('-', '')}`
  const maker = new pg.Client(addressOf('postgres'))
  await maker.connect()
  await maker.query(`create database ${name}`)
  await maker.end()
  return addressOf(name)
}
