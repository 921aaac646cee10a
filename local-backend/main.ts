import { openDatabase } from './database/open-database.ts'
import { scheduleWork } from './database/scheduled-work.ts'
import { fillWithDemoData } from './demo/demo-data.ts'
import { readSettings, writeBackendEnv } from './settings.ts'
import { startBackend } from './start-backend.ts'

const settings = readSettings()
const { database, setAside } = await openDatabase(settings.dataDir, fillWithDemoData(settings))
if (setAside) {
  console.log(`The schema has changed: the old data was moved to ${setAside} and a new database was made.`)
}
await startBackend({ settings, database })
scheduleWork(database)
writeBackendEnv(settings)
process.send?.('ready')

for (const signal of ['SIGINT', 'SIGTERM'] as const) {
  process.once(signal, () => database.close().finally(() => process.exit(0)))
}
