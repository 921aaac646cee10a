// `npm run test:races [-- <filter>]`: tests concurrent requests on a real Postgres server. The embedded
// Postgres runs one transaction at a time, so it never reveals a missing lock. The tests of access rules, and
// the journeys about deals and a crash, also run on such a server.
import { spawnSync } from 'node:child_process'
import { requireChromium } from './chromium.ts'
import { installPackage } from './install-package.ts'
import { findPostgres, startPostgres } from './postgres.ts'

if (!findPostgres()) installPackage('postgresql')
if (!findPostgres()) {
  console.error(
    'The races need a Postgres server, version 15 or newer: install it, with `initdb` on the PATH.',
  )
  process.exit(1)
}

const filter = process.argv.slice(2)
if (filter.length === 0) requireChromium()
run('vitest', ['run', '--config', 'tests/races/vitest.config.ts', ...filter])
if (filter.length === 0) {
  const { folder, stop } = startPostgres()
  process.once('exit', stop)
  process.env.TEST_POSTGRES = folder
  process.env.DATABASE_URL = `postgres://postgres@/postgres?host=${folder}`
  run('playwright', ['test', '--project=phone', 'tests/journeys/deals', 'tests/journeys/app/crash.spec.ts'])
}

function run(command: string, args: string[]) {
  const { status } = spawnSync(command, args, { stdio: 'inherit' })
  if (status !== 0) process.exit(status ?? 1)
}
