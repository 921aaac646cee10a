import { existsSync, mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import type { Database } from './database.ts'
import { openDatabase } from './open-database.ts'
import type { SchemaFile } from './schema.ts'

const dataDir = mkdtempSync(join(tmpdir(), 'holvane-test-'))
afterAll(() => rmSync(dataDir, { recursive: true, force: true }))

async function start(schema: SchemaFile[], firstName: string) {
  const fill = (database: Database) => database.exec(`insert into cards values ('${firstName}')`)
  const { database, setAside } = await openDatabase(dataDir, fill, schema)
  const { rows } = await database.query('select * from cards')
  await database.close()
  return { rows, setAside }
}

test('data outlives a new migration and a broken one, and is set aside only for an edited one', async () => {
  const cards = { name: '1', sql: 'create table cards (name text)' }
  const prices = { name: '2', sql: 'alter table cards add price int default 5' }
  const broken = { name: '2', sql: 'delete from cards; select nonsense' }
  await start([cards], 'Nami')

  await expect(start([cards, broken], 'Zoro')).rejects.toThrow(/^2: /)
  expect(await start([cards, prices], 'Zoro')).toEqual({ rows: [{ name: 'Nami', price: 5 }] })

  const { rows, setAside } = await start([{ ...cards, sql: 'create table cards (title text)' }], 'Zoro')
  expect(rows).toEqual([{ title: 'Zoro' }])
  expect(existsSync(setAside!)).toBe(true)
})
