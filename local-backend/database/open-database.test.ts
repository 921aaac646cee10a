import { existsSync, mkdtempSync, readdirSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import type { Database } from './database.ts'
import { openDatabase, openMemoryDatabase } from './open-database.ts'
import { PLATFORM, readSchema, type SchemaFile } from './schema.ts'

const dataDir = mkdtempSync(join(tmpdir(), 'holvane-test-'))
afterAll(() => rmSync(dataDir, { recursive: true, force: true }))

/**
 * Opens the database, with `firstName` as its demo data. Without that, the data counts as real, and nothing
 * can recreate it.
 */
async function start(schema: SchemaFile[], firstName?: string) {
  const fill = (database: Database) => database.exec(`insert into cards values ('${firstName}')`)
  const { database, setAside } = await openDatabase(dataDir, firstName ? fill : undefined, schema)
  const { rows } = await database.query('select * from cards')
  await database.close()
  return { rows, setAside }
}

test('data survives new and failing migrations; an edited one replaces only a demo database', async () => {
  const platform = { name: PLATFORM[0]!, sql: 'create schema if not exists auth' }
  const cards = { name: '1', sql: 'create table cards (name text)' }
  const prices = { name: '2', sql: 'alter table cards add price int default 5' }
  const broken = { name: '2', sql: 'delete from cards; select nonsense' }
  const edited = { ...cards, sql: 'create table cards (title text) -- renamed' }
  await start([platform, cards], 'Nami')

  await expect(start([platform, cards, broken])).rejects.toThrow(/^2: /)
  const kept = { rows: [{ name: 'Nami', price: 5 }] }
  expect(await start([platform, cards, prices])).toEqual(kept)

  await expect(start([platform, edited, prices, broken])).rejects.toThrow('1 was edited')
  await expect(start([platform, cards])).rejects.toThrow('2 is missing')
  const newPlatform = { ...platform, sql: `${platform.sql}; create table if not exists auth.users ()` }
  expect(await start([newPlatform, cards, prices])).toEqual(kept)

  const { rows, setAside } = await start([newPlatform, edited], 'Zoro')
  expect(rows).toEqual([{ title: 'Zoro' }])
  expect(existsSync(setAside!)).toBe(true)
})

test('an interrupted first start leaves nothing behind', async () => {
  const folder = join(dataDir, 'cut-off')
  const fail = () => Promise.reject(new Error('cut off'))
  await expect(openDatabase(folder, fail, [])).rejects.toThrow('cut off')
  const { database, setAside } = await openDatabase(folder, async () => {}, [])
  await database.close()
  expect([setAside, readdirSync(folder)]).toEqual([undefined, ['postgres']])
})

test('the platform files can be applied to a database that has them', async () => {
  const database = await openMemoryDatabase()
  for (const { name, sql } of readSchema()) if (PLATFORM.includes(name)) await database.exec(sql)
  await database.close()
})
