import { fork } from 'node:child_process'
import { once } from 'node:events'
import { readBackendEnv } from './backend'
import { settings } from './settings'

/** Starts the journeys' build once more, by default on a free port and with their backend. */
export async function startSecondApp(env: NodeJS.ProcessEnv = {}) {
  const child = fork('tests/journeys/serve-second-app.ts', {
    env: { ...settings, ...readBackendEnv(), PORT: '0', ...env },
    execArgv: [],
    stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
  })
  const [port] = await once(child, 'message')
  return { url: `http://localhost:${port}`, child }
}
