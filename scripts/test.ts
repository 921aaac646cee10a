// `npm test`: runs all checks but the concurrency tests. `npm test -- deals` tests one area alone.
import { spawnSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { findTestsOf } from './areas.ts'
import { requireChromium } from './chromium.ts'
import { installSafari } from './safari.ts'

const [area] = process.argv.slice(2)
const chosen = area === undefined ? undefined : findTestsOf(area)
/**
 * Undefined and empty differ here. Without an area, both lists are undefined and the runners get
 * no file names, which makes them run everything. An area without tests of one kind gives an empty
 * list, and that runner must be skipped, or it would run everything as well.
 */
const unitTests = chosen?.filter((file) => !file.endsWith('.spec.ts'))
const journeys = chosen?.filter((file) => file.endsWith('.spec.ts'))

const results = mkdtempSync(join(tmpdir(), 'holvane-results-'))
const unitResults = join(results, 'unit.json')
const journeyResults = join(results, 'journeys.json')

step('Format and lint', 'node_modules/@biomejs/biome/bin/biome', ['check', '.'])
step('Database types', 'scripts/generate-types.ts', ['--check'])
step('Route tree', 'scripts/generate-routes.ts')
step('Types', 'node_modules/typescript/bin/tsc')

let passed = 0
if (unitTests?.length !== 0) {
  const report = ['--reporter=default', '--reporter=json', `--outputFile.json=${unitResults}`]
  step('Unit tests and access rules', 'node_modules/vitest/vitest.mjs', [
    'run',
    ...report,
    ...(unitTests ?? []),
  ])
  // The report is complete at this point: `step` waits for the process and exits on a failure.
  passed += JSON.parse(readFileSync(unitResults, 'utf8')).numPassedTests
}
if (area === undefined || area === 'app') installSafari()
if (journeys?.length !== 0) inBrowser('Browser journeys on the production build', journeys ?? [])
if (area === undefined) inBrowser('The walk along every link', ['--config=tests/walk'])
rmSync(results, { recursive: true, force: true })
// Reached only if no step failed, since `step` ends the process at the first failure. That is why
// the zero can be fixed text.
console.log(`\n${passed} passed, 0 failed`)

function inBrowser(title: string, args: string[]) {
  step(title, 'node_modules/@playwright/test/cli.js', ['test', '--reporter=list,json', ...args], {
    CHROMIUM_PATH: requireChromium(),
    PLAYWRIGHT_JSON_OUTPUT_FILE: journeyResults,
  })
  // Both browser runs write to the same report file, so each count has to be added before the next
  // run replaces it. `expected` leaves out skipped tests.
  passed += JSON.parse(readFileSync(journeyResults, 'utf8')).stats.expected
}

/** Runs a script with this Node. Commands in `node_modules/.bin` would need a shell on Windows. */
function step(title: string, script: string, args: string[] = [], env: Record<string, string> = {}) {
  console.log(`\n— ${title}`)
  const { status } = spawnSync(process.execPath, [script, ...args], {
    stdio: 'inherit',
    env: { ...process.env, ...env },
  })
  if (status !== 0) {
    console.error(`\n${title}: failed`)
    // The status is null if a signal ended the script or it couldn't be started. That becomes exit
    // code 1.
    process.exit(status || 1)
  }
}
