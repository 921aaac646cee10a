// `npm test`: everything that has to hold before a change lands.
import { spawnSync } from 'node:child_process'
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { findChromium } from './chromium.ts'
import { findFreePort } from './ports.ts'

const results = mkdtempSync(join(tmpdir(), 'holvane-results-'))
const unitResults = join(results, 'unit.json')
const journeyResults = join(results, 'journeys.json')

step('Format and lint', 'biome', ['check', '.'])
step('Database types', 'node', ['scripts/generate-types.ts', '--check'])
step('Types', 'tsc', [])
step('Unit tests and access rules', 'vitest', [
  'run',
  '--reporter=default',
  '--reporter=json',
  `--outputFile.json=${unitResults}`,
])
step('Browser journeys on the production build', 'playwright', ['test', '--reporter=list,json'], {
  CHROMIUM_PATH: findChromium() ?? installChromium(),
  PLAYWRIGHT_JSON_OUTPUT_FILE: journeyResults,
  PORT: String(await findFreePort()),
  BACKEND_PORT: String(await findFreePort()),
  DATA_DIR: join(results, 'data'),
})

const unit = JSON.parse(readFileSync(unitResults, 'utf8'))
const journeys = JSON.parse(readFileSync(journeyResults, 'utf8')).stats
rmSync(results, { recursive: true, force: true })
console.log(`\n${unit.numPassedTests + journeys.expected} passed, 0 failed`)

function step(title: string, command: string, args: string[], env: Record<string, string> = {}) {
  console.log(`\n— ${title}`)
  const { status } = spawnSync(command, args, { stdio: 'inherit', env: { ...process.env, ...env } })
  if (status !== 0) {
    console.error(`\n${title}: failed`)
    process.exit(status || 1)
  }
}

function installChromium(): string {
  if (process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    step('Install Chromium', 'sh', ['-c', 'apt-get update -qq && apt-get install -y -qq chromium >/dev/null'])
  }
  const installed = findChromium()
  if (installed) return installed
  console.error('The browser journeys need Chromium: install it, or name it in CHROMIUM_PATH.')
  process.exit(1)
}
