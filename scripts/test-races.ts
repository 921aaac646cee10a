// `npm run test:races [-- <filter>]`: the rules that say "at once", on a real Postgres. The embedded one runs one
// transaction at a time, so a missing lock can never show there.
import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { findPostgres } from './postgres.ts'

if (!findPostgres() && process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
  console.log('Installing Postgres…')
  spawnSync('sh', ['-c', 'apt-get update -qq && apt-get install -y -qq postgresql >/dev/null'], {
    stdio: 'inherit',
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  })
}
if (!findPostgres()) {
  console.error(
    'The races need a Postgres server, version 15 or newer: install it, with `initdb` on the PATH.',
  )
  process.exit(1)
}

const args = ['run', '--config', 'tests/races/vitest.config.ts', ...process.argv.slice(2)]
process.exit(spawnSync('vitest', args, { stdio: 'inherit' }).status ?? 1)
