import { createHash } from 'node:crypto'
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { PGlite } from '@electric-sql/pglite'
import { pg_trgm } from '@electric-sql/pglite/contrib/pg_trgm'
import { pgcrypto } from '@electric-sql/pglite/contrib/pgcrypto'
import { Database } from './database.ts'

const root = fileURLToPath(new URL('../..', import.meta.url))
const extensions = { pg_trgm, pgcrypto }
const cacheDir = join(root, 'node_modules/.cache/holvane-schema')

export interface OpenedDatabase {
  database: Database
  /** True when the folder was made by this start and has no data yet. */
  isNew: boolean
  /** Where data of an older schema was moved, if there was any. */
  setAside?: string
}

/** The schema as SQL, in the order in which it is built. */
function readSchema(): { name: string; sql: string }[] {
  const folder = join(root, 'supabase/migrations')
  const files = readdirSync(folder).filter((name) => name.endsWith('.sql'))
  return [
    ...['platform.sql', 'auth.sql', 'realtime.sql']
      .map((name) => ({ name, file: join(root, 'local-backend/database', name) }))
      .filter(({ file }) => existsSync(file)),
    ...files.sort().map((name) => ({ name, file: join(folder, name) })),
  ].map(({ name, file }) => ({ name, sql: readFileSync(file, 'utf8') }))
}

/** Changes whenever a file of the schema changes: migrations are edited in place until the first release. */
function fingerprint(schema: { name: string; sql: string }[]): string {
  return createHash('sha256').update(JSON.stringify(schema)).digest('hex').slice(0, 16)
}

/**
 * Opens the database of a data folder, making it when it is missing or was built from an older schema.
 * `fill` gives a new one its first data.
 */
export async function openDatabase(
  dataDir: string,
  fill?: (database: Database) => Promise<void>,
): Promise<OpenedDatabase> {
  const schema = readSchema()
  const folder = join(dataDir, 'postgres')
  const stamp = join(dataDir, 'schema')
  const current = fingerprint(schema)
  mkdirSync(dataDir, { recursive: true, mode: 0o700 })

  let setAside: string | undefined
  if (existsSync(folder)) {
    // The stamp is written last, so a start that was killed half-way counts as "another schema".
    if (existsSync(stamp) && readFileSync(stamp, 'utf8') === current) {
      return { database: new Database(await PGlite.create(folder, { extensions })), isNew: false }
    }
    setAside = `${folder}-${new Date().toISOString().replaceAll(/[:.]/g, '-')}`
    renameSync(folder, setAside)
  }

  const database = new Database(await PGlite.create(folder, { extensions }))
  await buildSchema(database, schema)
  await fill?.(database)
  writeFileSync(stamp, current)
  return { database, isNew: true, setAside }
}

/** A database in memory with the whole schema and no data. */
export async function createMemoryDatabase(): Promise<Database> {
  const database = new Database(await PGlite.create({ extensions }))
  await buildSchema(database, readSchema())
  return database
}

/**
 * The same, loaded in a fraction of the time from a dump that the first call leaves behind.
 * Tests start this way.
 */
export async function loadMemoryDatabase(): Promise<Database> {
  const dump = join(cacheDir, `schema-${fingerprint(readSchema())}.tar`)
  if (existsSync(dump)) {
    const loadDataDir = new Blob([readFileSync(dump)])
    return new Database(await PGlite.create({ extensions, loadDataDir }))
  }
  const database = await createMemoryDatabase()
  const data = await database.pg.dumpDataDir('none')
  mkdirSync(cacheDir, { recursive: true })
  for (const old of readdirSync(cacheDir).filter((name) => name.endsWith('.tar')))
    rmSync(join(cacheDir, old), { force: true })
  // Several test files may do this at the same time: a rename never shows them half a dump.
  writeFileSync(`${dump}.${process.pid}`, Buffer.from(await data.arrayBuffer()))
  renameSync(`${dump}.${process.pid}`, dump)
  return database
}

async function buildSchema(database: Database, schema: { name: string; sql: string }[]) {
  for (const { name, sql } of schema) {
    await database.pg.exec(sql).catch((error: Error) => {
      throw new Error(`${name}: ${error.message}`, { cause: error })
    })
  }
}
