import { statfsSync } from 'node:fs'
import { lockDataFolder } from './database/lock-data.ts'
import { openDatabase } from './database/open-database.ts'
import { openServerDatabase } from './database/open-server-database.ts'
import { scheduleDatabaseJobs } from './database/schedule-database-jobs.ts'
import { fillWithDemoData } from './demo/demo-data.ts'
import { explainFetchErrors } from './http/explain-fetch-errors.ts'
import { surviveUncaughtErrors } from './http/survive-uncaught-errors.ts'
import { connectApp } from './platform/connect-app.ts'
import { readSettings, writeBackendEnv, writeKind } from './settings.ts'
import { startBackend } from './start-backend.ts'

const CLOSING_TIME = 3000
const SMALLEST_DATABASE = 48 * 1024 * 1024

explainFetchErrors()
const settings = readSettings()
if (!lockDataFolder(settings.dataDir)) {
  console.error(`Another backend uses the data in ${settings.dataDir}. Stop it, or choose another DATA_DIR.`)
  process.exit(1)
}
const fill = settings.isDemo ? fillWithDemoData(settings) : undefined
const { database, setAside } = await openData().catch((error: NodeJS.ErrnoException) => {
  console.error(`The database can't be used. ${explain(error)}`)
  process.exit(1)
})
if (setAside) {
  console.log(`A migration was edited: the old data was moved to ${setAside} and a new database was made.`)
}
if (!settings.isDemo && !settings.databaseUrl) {
  console.log('A site open to the internet needs a Postgres server behind it: see docs/deploying.md.')
}
await startBackend({ settings, database })
scheduleDatabaseJobs(database, !settings.databaseUrl)
// Connects the app only after the demo data was added, so that nobody gets notifications about it.
if (settings.appUrl) await connectApp({ settings, database }, settings.appUrl)
writeBackendEnv(settings)

async function openData() {
  writeKind(settings)
  const { dataDir, databaseUrl } = settings
  return databaseUrl ? openServerDatabase(databaseUrl, fill) : openDatabase(dataDir, fill)
}

/** Returns a message for the terminal. The error itself may contain the database URL with its password. */
function explain({ code, message }: NodeJS.ErrnoException) {
  if (code === 'ERR_INVALID_URL') return 'DATABASE_URL is not a valid URL.'
  // On a full disk, the embedded Postgres fails with many different errors, and none of them says so.
  const { bavail, bsize } = statfsSync(settings.dataDir)
  const isFull = !settings.databaseUrl && bavail * bsize < SMALLEST_DATABASE
  return isFull ? `The disk of ${settings.dataDir} is full.` : message
}

let isEnding = false
function end() {
  if (isEnding) return
  isEnding = true
  // Exits even if requests still wait for the database: everything that was acknowledged is already on disk.
  setTimeout(() => process.exit(0), CLOSING_TIME)
  database.close().finally(() => process.exit(0))
}
// "disconnect" means that the parent process is gone, even if it was killed.
for (const event of ['SIGINT', 'SIGTERM', 'disconnect']) process.on(event, end)
surviveUncaughtErrors('backend')
// The parent may have gone before the listener was added.
if (process.connected === false) end()
else process.send?.('ready')
