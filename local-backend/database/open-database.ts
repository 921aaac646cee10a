import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { PGlite } from '@electric-sql/pglite'
import { pg_trgm } from '@electric-sql/pglite/contrib/pg_trgm'
import { pgcrypto } from '@electric-sql/pglite/contrib/pgcrypto'
import type { Database } from './database.ts'
import { EmbeddedDatabase } from './embedded-database.ts'
import { fingerprint, readSchema, type SchemaFile, SchemaMismatch, updateSchema } from './schema.ts'

const extensions = { pg_trgm, pgcrypto }
const cacheDir = fileURLToPath(new URL('../../node_modules/.cache/holvane-schema', import.meta.url))

export interface OpenedDatabase {
  database: Database
  /** The folder to which the old demo data was moved because it no longer fitted the migrations. */
  setAside?: string
}

/**
 * Opens the database in a data folder and applies new migrations. `fill` adds demo data to a new database. If
 * a migration was edited, demo data is set aside and recreated, but for real data, this throws.
 */
export async function openDatabase(
  dataDir: string,
  fill?: (database: Database) => Promise<void>,
  schema = readSchema(),
): Promise<OpenedDatabase> {
  const folder = join(dataDir, 'postgres')
  // This file is written last, so that the remains of an interrupted start are never taken for a database.
  const finishedMark = join(folder, 'finished')
  mkdirSync(dataDir, { recursive: true, mode: 0o700 })

  let setAside: string | undefined
  if (existsSync(finishedMark)) {
    const database = new EmbeddedDatabase(await PGlite.create(folder, { extensions }))
    try {
      await updateSchema(database, schema)
      return { database }
    } catch (error) {
      await database.close()
      if (!fill || !(error instanceof SchemaMismatch)) throw error
    }
    setAside = moveAside(folder)
  }

  rmSync(folder, { recursive: true, force: true })
  const database = new EmbeddedDatabase(await PGlite.create(folder, { extensions }))
  await updateSchema(database, schema)
  await fill?.(database)
  writeFileSync(finishedMark, '')
  return { database, setAside }
}

function moveAside(folder: string): string {
  const target = `${folder}-${new Date().toISOString().replaceAll(/[:.]/g, '-')}`
  renameSync(folder, target)
  return target
}

/** Opens an empty database in memory, with the schema. The first call saves a dump that later calls load. */
export async function openMemoryDatabase(): Promise<Database> {
  const schema = readSchema()
  const dump = join(cacheDir, `schema-${fingerprint(...schema)}.tar`)
  if (existsSync(dump)) {
    const loadDataDir = new Blob([readFileSync(dump)])
    return new EmbeddedDatabase(await PGlite.create({ extensions, loadDataDir }))
  }
  const { pg, database } = await buildMemoryDatabase(schema)
  const data = await pg.dumpDataDir('none')
  mkdirSync(cacheDir, { recursive: true })
  for (const old of readdirSync(cacheDir).filter((name) => name.endsWith('.tar')))
    rmSync(join(cacheDir, old), { force: true })
  // Several test files may do this concurrently: with a rename, they never read half a dump.
  writeFileSync(`${dump}.${process.pid}`, Buffer.from(await data.arrayBuffer()))
  renameSync(`${dump}.${process.pid}`, dump)
  return database
}

export async function buildMemoryDatabase(schema: SchemaFile[]) {
  const pg = await PGlite.create({ extensions })
  const database = new EmbeddedDatabase(pg)
  await updateSchema(database, schema)
  return { pg, database }
}
