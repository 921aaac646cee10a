// Runs one of the project's scripts: `node scripts/run.mjs start`. This file has to work on a bare machine,
// so it uses nothing but Node.js itself. It installs what is missing, and runs the script with the project's
// own Node, if npm has one for this system.
import { spawn } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const bin = join(root, 'node_modules/.bin')
const ownNode = join(root, 'node_modules/node/bin', process.platform === 'win32' ? 'node.exe' : 'node')

let child
let isEnding = false
// The terminal sends Ctrl+C to the whole group; other signals reach only this process. It always waits for
// its child process: an install takes seconds to end, and would collide with the next one.
process.on('SIGINT', () => {
  isEnding = true
})
process.on('SIGTERM', end)
// When npm gets a signal, it ends only the shell between itself and this process.
if (process.env.npm_lifecycle_event) {
  const shell = process.ppid
  setInterval(() => process.ppid !== shell && end(), 500).unref()
}

if (/['#?*]/.test(root)) {
  console.error(`The build tools can't handle a path with ' # ? or *. Rename or move this folder: ${root}`)
  process.exit(1)
}
if (!isInstalled()) {
  console.log('Installing packages…')
  // The second line overrides settings that would leave out packages, NODE_ENV=production among them.
  const options = [
    ...['--no-audit', '--no-fund', '--loglevel=error'],
    ...['--include=dev', '--include=optional', '--legacy-peer-deps=false'],
  ]
  const code = await run('npm', ['ci', ...options], { shell: process.platform === 'win32' })
  if (code !== 0 || isEnding) process.exit(code || 1)
  if (!findNode()) {
    console.error(
      existsSync(join(root, 'node_modules/node'))
        ? 'npm is set to ignore-scripts, so Node is missing. Run: npm rebuild node --ignore-scripts=false'
        : `npm couldn't install Node. Try again, or install Node.js 24 or newer: yours is ${process.version}.`,
    )
    process.exit(1)
  }
}

const [script, ...args] = process.argv.slice(2)
const env = { ...process.env, PATH: bin + delimiter + process.env.PATH }
process.exit(await run(findNode(), [join(root, 'scripts', `${script}.ts`), ...args], { env }))

function run(command, args, options) {
  child = spawn(command, args, { cwd: root, stdio: 'inherit', ...options })
  return new Promise((resolve) => child.on('exit', (code, signal) => resolve(code ?? (signal ? 1 : 0))))
}

/**
 * Returns the project's own Node. If npm has none for this system, such as some Macs, returns the installed
 * one, unless it is too old.
 */
function findNode() {
  if (existsSync(ownNode)) return ownNode
  return Number.parseInt(process.versions.node, 10) >= 24 ? process.execPath : undefined
}

function end() {
  isEnding = true
  child?.kill('SIGTERM')
}

/** Whether all packages are installed. npm saves a list of them, but not after an interrupted install. */
function isInstalled() {
  try {
    const wanted = readLock('package-lock.json')
    const installed = readLock('node_modules/.package-lock.json')
    return (
      findNode() &&
      Object.keys(wanted).every((path) => isSame(wanted[path], installed[path]) || !path) &&
      // Each platform needs some of the optional packages. Without any, npm was told to leave them out.
      Object.values(installed).some(({ optional }) => optional)
    )
  } catch {
    return false
  }
}

function readLock(file) {
  return JSON.parse(readFileSync(join(root, file), 'utf8')).packages
}

function isSame(wanted, installed) {
  return installed ? wanted.version === installed.version : wanted.optional
}
