// `npm run types`: writes the types of the database from its migrations. With --check, it only reports
// whether the file is up to date.
import { readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { generateTypescript, sortGeneratorMetadata } from '@supabase/postgrest-typegen/generation'
import { introspect } from '@supabase/postgrest-typegen/introspection'
import { openMemoryDatabase } from '../local-backend/database/open-database.ts'

const file = fileURLToPath(new URL('../src/lib/backend/database-types.ts', import.meta.url))

const database = await openMemoryDatabase()
const metadata = await introspect(database, { includedSchemas: ['public'] })
await database.close()
const types = await generateTypescript(sortGeneratorMetadata(metadata), {
  postgrestVersion: '12',
  detectOneToOneRelationships: true,
})

if (!process.argv.includes('--check')) {
  writeFileSync(file, types)
} else if (readFileSync(file, 'utf8') !== types) {
  console.error('The migrations have changed since the database types were written: run `npm run types`.')
  process.exitCode = 1
}
