import { type ChildProcess, fork } from 'node:child_process'
import { describeDemoAccounts } from '../local-backend/demo/accounts.ts'
import { readSettings } from '../local-backend/settings.ts'

const HOSTED = ['SUPABASE_URL', 'SUPABASE_PUBLISHABLE_KEY', 'SUPABASE_SERVICE_ROLE_KEY'] as const

/**
 * Puts the backend's address and keys into the environment. With a hosted backend they are there already;
 * otherwise the local one is started beside this process and ends with it.
 */
export function provideBackend(): { ready: Promise<void> } {
  if (HOSTED.every((name) => process.env[name])) return { ready: Promise.resolve() }
  const missing = HOSTED.filter((name) => !process.env[name])
  if (missing.length < HOSTED.length)
    throw new Error(`Also set ${missing.join(' and ')}, or none of ${HOSTED.join(', ')}.`)

  // The keys are known before the backend is up, so that the app can be built meanwhile.
  const settings = readSettings()
  process.env.SUPABASE_URL = settings.url
  process.env.SUPABASE_PUBLISHABLE_KEY = settings.publishableKey
  process.env.SUPABASE_SERVICE_ROLE_KEY = settings.serviceRoleKey
  process.env.OAUTH_BROKER_URL = `${settings.url}/platform`
  return { ready: startLocalBackend().then(() => console.log(describeDemoAccounts(settings))) }
}

async function startLocalBackend() {
  const child = fork('local-backend/main.ts')
  const stop = () => child.kill('SIGTERM')
  process.once('exit', stop)
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => exitWith(child))
  await new Promise<void>((resolve, reject) => {
    child.once('message', () => resolve())
    child.once('exit', (code) => reject(new Error(`The local backend ended with code ${code}.`)))
  })
  child.removeAllListeners('exit')
  child.once('exit', (code) => process.exit(code ?? 1))
}

/** Lets the database close its files first. */
function exitWith(child: ChildProcess) {
  if (child.exitCode !== null) process.exit(0)
  child.removeAllListeners('exit')
  child.once('exit', () => process.exit(0))
  child.kill('SIGTERM')
}
