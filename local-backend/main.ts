import { openDatabase } from './database/open-database.ts'
import { startServer } from './http/server.ts'
import { readSettings, writeBackendEnv } from './settings.ts'

const settings = readSettings()
const { database, setAside } = await openDatabase(settings.dataDir)
if (setAside) {
  console.log(`The schema has changed: the old data was moved to ${setAside} and a new database was made.`)
}
await startServer({ settings, database }, {})
writeBackendEnv(settings)
console.log(`[backend] ${settings.url}`)

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => database.close().finally(() => process.exit(0)))
}
