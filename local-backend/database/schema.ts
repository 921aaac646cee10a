import { createHash } from 'node:crypto'
import { globSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Database } from './database.ts'

const root = fileURLToPath(new URL('../..', import.meta.url))

export interface SchemaFile {
  name: string
  sql: string
}

/** The schema as SQL, in the order in which it is built. */
export function readSchema(): SchemaFile[] {
  const platform = ['platform.sql', 'auth.sql', 'realtime.sql'].map(
    (name) => `local-backend/database/${name}`,
  )
  const migrations = globSync('supabase/migrations/*.sql', { cwd: root }).sort()
  return [...platform, ...migrations].map((name) => ({ name, sql: readFileSync(join(root, name), 'utf8') }))
}

export function fingerprint(...files: SchemaFile[]): string {
  return createHash('sha256').update(JSON.stringify(files)).digest('hex').slice(0, 16)
}

/** Each file and the record of it are one transaction: a file that fails leaves the data as it was. */
export async function applySchemaFiles(database: Database, files: SchemaFile[]) {
  await database.exec(`create schema if not exists migrations;
    create table if not exists migrations.applied (
      name text primary key, fingerprint text not null, applied_at timestamptz not null default now())`)
  for (const file of files) {
    const record = `insert into migrations.applied (name, fingerprint) values ('${file.name}', '${fingerprint(file)}')`
    await database.exec(`${file.sql};\n${record}`).catch((error: Error) => {
      throw new Error(`${file.name}: ${error.message}`, { cause: error })
    })
  }
}

/** The files that this database still lacks; null when one that it was built from has changed or is gone. */
export async function findNewSchemaFiles(
  database: Database,
  schema: SchemaFile[],
): Promise<SchemaFile[] | null> {
  const { rows } = await database.query<{ fingerprint: string }>('select fingerprint from migrations.applied')
  const applied = new Set(rows.map((row) => row.fingerprint))
  const lacking = schema.filter((file) => !applied.has(fingerprint(file)))
  return applied.size + lacking.length === schema.length ? lacking : null
}
