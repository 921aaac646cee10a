import { fork } from 'node:child_process'
import { describeDemoAccounts } from '../local-backend/demo/accounts.ts'
import { startScheduler } from '../local-backend/platform/scheduler.ts'
import { startDemoProviders } from '../local-backend/providers/demo-providers.ts'
import type { Settings } from '../local-backend/settings.ts'
import { addressOf, findListeningAddress, outboxUrlOf, provideLocalSettings } from './local-settings.ts'
import { requireFreePort, requireReachablePort } from './ports.ts'
import { supervise } from './supervise.ts'

const HOSTED = ['SUPABASE_URL', 'SUPABASE_PUBLISHABLE_KEY', 'SUPABASE_SERVICE_ROLE_KEY'] as const

/**
 * Puts the backend's URL and keys into the environment. With a hosted backend, they are there already;
 * otherwise, this starts the local one, which ends with this process. Call `onAppListening` once the app
 * accepts requests: a build can take longer than the scheduler waits for its first round.
 */
export function provideBackend(): { ready: Promise<void>; onAppListening?: () => void } {
  const hasDemoProviders = process.env.DEMO_PROVIDERS === '1'
  if (HOSTED.every((name) => process.env[name])) {
    if (hasDemoProviders) refuseDemoProviders()
    return { ready: Promise.resolve() }
  }
  const missing = HOSTED.filter((name) => !process.env[name])
  if (missing.length < HOSTED.length) {
    console.error(`Also set ${missing.join(' and ')}, or none of ${HOSTED.join(', ')}.`)
    process.exit(1)
  }

  const settings = provideLocalSettings()
  if (hasDemoProviders && !settings.isDemo) refuseDemoProviders()
  const ready = startBackend(settings).then(async () => {
    if (settings.isDemo) console.log(describeDemoAccounts(settings))
    // Prints the local URL, because the outbox refuses requests that come through a proxy.
    if (process.env.BRENVIK_SEND_URL === outboxUrlOf(settings))
      console.log(`Mails sent:     http://localhost:${settings.port}/outbox`)
    if (hasDemoProviders) await startDemoProviders(settings)
  })
  if (process.env.SCHEDULER === 'off') return { ready }
  return { ready, onAppListening: () => startScheduler(findListeningAddress(), settings.hookSecret) }
}

function refuseDemoProviders(): never {
  console.error('DEMO_PROVIDERS makes up prices, which must never reach real data. Unset it.')
  process.exit(1)
}

async function startBackend({ host, port }: Settings) {
  await requireFreePort('BACKEND_PORT', port)
  await requireReachablePort('BACKEND_PORT', port)
  // The backend calls the app on this port, for mails and push notifications.
  await requireReachablePort('PORT', Number(process.env.PORT || 3000))
  // With the default of four threads, resizing pictures and hashing passwords could block reading files.
  const env = { ...process.env, UV_THREADPOOL_SIZE: '8' }
  const backend = supervise(() => fork('local-backend/main.ts', { env }), {
    url: `${addressOf(host, port)}/health`,
    hasOwnDatabase: !process.env.DATABASE_URL,
  })
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => backend.stop().then(() => process.exit()))
  }
  // The backend has already printed the reason.
  if (!(await backend.start())) process.exit(1)
}
