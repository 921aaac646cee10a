// Runs one of the project's scripts: `node scripts/run.mjs start`. It is the only one that has to work on a bare
// machine, so it uses nothing but Node.js itself: it installs what is missing and goes on with the project's own Node.
import { spawn, spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const bin = join(root, 'node_modules/.bin')
const node = join(root, 'node_modules/node/bin', process.platform === 'win32' ? 'node.exe' : 'node')

if (!isInstalled()) {
  console.log('Installing packages…')
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: root,
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) process.exit(status ?? 1)
}

const [script, ...args] = process.argv.slice(2)
const child = spawn(node, [join(root, 'scripts', `${script}.ts`), ...args], {
  cwd: root,
  stdio: 'inherit',
  env: { ...process.env, PATH: bin + delimiter + process.env.PATH },
})
// The terminal sends Ctrl+C to the whole group; other signals reach only this process.
process.on('SIGINT', () => {})
process.on('SIGTERM', () => child.kill('SIGTERM'))
// When npm is asked to end, it ends only the shell between itself and this process.
if (process.env.npm_lifecycle_event) {
  const shell = process.ppid
  setInterval(() => process.ppid !== shell && child.kill('SIGTERM'), 500).unref()
}
child.on('exit', (code, signal) => process.exit(code ?? (signal ? 1 : 0)))

/** npm keeps its own record of what it installed; an interrupted install has left none. */
function isInstalled() {
  try {
    const wanted = readLock('package-lock.json')
    const installed = readLock('node_modules/.package-lock.json')
    return (
      existsSync(node) && Object.keys(wanted).every((path) => isSame(wanted[path], installed[path]) || !path)
    )
  } catch {
    return false
  }
}

function readLock(file) {
  return JSON.parse(readFileSync(join(root, file), 'utf8')).packages
}

function isSame(wanted, installed) {
  return wanted.optional || wanted.version === installed?.version
}
