import { createHash } from 'node:crypto'
import {
  existsSync,
  globSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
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
  /** Where data of an older schema was moved, if there was any. */
  setAside?: string
}

/** The schema as SQL, in the order in which it is built. */
export function readSchema(): { name: string; sql: string }[] {
  const platform = ['platform.sql', 'auth.sql', 'realtime.sql'].map(
    (name) => `local-backend/database/${name}`,
  )
  const migrations = globSync('supabase/migrations/*.sql', { cwd: root }).sort()
  return [...platform, ...migrations].map((name) => ({ name, sql: readFileSync(join(root, name), 'utf8') }))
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
      return { database: new Database(await PGlite.create(folder, { extensions })) }
    }
    setAside = `${folder}-${new Date().toISOString().replaceAll(/[:.]/g, '-')}`
    renameSync(folder, setAside)
  }

  const database = new Database(await PGlite.create(folder, { extensions }))
  await buildSchema(database, schema)
  await fill?.(database)
  writeFileSync(stamp, current)
  return { database, setAside }
}

/** A database in memory with the whole schema and no data. The first call leaves a dump that others load at once. */
export async function openMemoryDatabase(): Promise<Database> {
  const schema = readSchema()
  const dump = join(cacheDir, `schema-${fingerprint(schema)}.tar`)
  if (existsSync(dump)) {
    const loadDataDir = new Blob([readFileSync(dump)])
    return new Database(await PGlite.create({ extensions, loadDataDir }))
  }
  const database = new Database(await PGlite.create({ extensions }))
  await buildSchema(database, schema)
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
