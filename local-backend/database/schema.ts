import { createHash } from 'node:crypto'
import { globSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import type { Database } from './database.ts'

const root = fileURLToPath(new URL('../..', import.meta.url))
/** The schema files that only this backend needs, since Supabase provides their contents itself. */
export const PLATFORM = ['platform.sql', 'auth.sql', 'realtime.sql'].map(
  (name) => `local-backend/database/${name}`,
)

export interface SchemaFile {
  name: string
  sql: string
}

/** Returns the schema's SQL files in the order in which they are applied. */
export function readSchema(): SchemaFile[] {
  const migrations = globSync('supabase/migrations/*.sql', { cwd: root })
    // The database keeps these names, and may move between Windows and other systems.
    .map((file) => file.replaceAll('\\', '/'))
    .sort()
  const numberOf = (file = '') => file.split('_')[0]
  const repeated = migrations.find((file, place) => numberOf(file) === numberOf(migrations[place + 1]))
  if (repeated) throw new Error(`${repeated} has the number of another migration, which Supabase refuses.`)
  return [...PLATFORM, ...migrations].map((name) => ({ name, sql: readFileSync(join(root, name), 'utf8') }))
}

export function fingerprint(...files: SchemaFile[]): string {
  return createHash('sha256').update(JSON.stringify(files)).digest('hex').slice(0, 16)
}

/** Thrown when the database was built from a migration that has since been edited or deleted. */
export class SchemaMismatch extends Error {}

/**
 * Applies the files that the database lacks. Each file and its record are one transaction, so a file that
 * fails changes nothing. The backend's own files are idempotent: a changed one is simply applied again.
 */
export async function updateSchema(database: Database, schema: SchemaFile[]) {
  await database.exec(`create schema if not exists migrations;
    create table if not exists migrations.applied (
      name text primary key, fingerprint text not null, applied_at timestamptz not null default now())`)
  const { rows } = await database.query<{ name: string; fingerprint: string }>(
    'select name, fingerprint from migrations.applied order by name',
  )
  const applied = new Map(rows.map((row) => [row.name, row.fingerprint]))
  const changed = schema.filter((file) => applied.get(file.name) !== fingerprint(file))
  for (const { name } of changed) {
    if (applied.has(name) && !PLATFORM.includes(name))
      throw new SchemaMismatch(`${name} was edited after the database had been built from it.`)
  }
  const known = new Set([...PLATFORM, ...schema.map(({ name }) => name)])
  for (const name of applied.keys()) {
    if (!known.has(name)) throw new SchemaMismatch(`${name} is missing, and the database was built from it.`)
  }

  for (const file of changed) {
    const record = `insert into migrations.applied (name, fingerprint) values ('${file.name}', '${fingerprint(file)}')
      on conflict (name) do update set fingerprint = excluded.fingerprint, applied_at = now()`
    await database.exec(`${file.sql}\n;${record}`).catch((error: Error) => {
      throw new Error(`${file.name}: ${error.message}`, { cause: error })
    })
  }
}
