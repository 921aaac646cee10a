import { fork } from 'node:child_process'
import { once } from 'node:events'
import { readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'
import { startAiGateway } from '../ai-gateway.ts'
import { test as base } from './page'
import { settings } from './settings'

/**
 * The journeys' app has no AI gateway, like any that `npm start` serves. A journey of this `test` gets the same build
 * on the same backend once more, with a gateway that answers to it alone.
 */
export const test = base.extend<{ gateway: Awaited<ReturnType<typeof startAiGateway>> }>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads a fixture's needs from this pattern
  gateway: async ({}, use) => {
    const gateway = await startAiGateway()
    await use(gateway)
    await gateway.close()
  },
  baseURL: async ({ gateway }, use) => {
    const backend = parseEnv(readFileSync(`${settings.DATA_DIR}/backend.env`, 'utf8'))
    const app = fork('tests/journeys/serve-second-app.ts', {
      env: { ...settings, ...backend, AI_GATEWAY_URL: gateway.url },
      execArgv: [],
      stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
    })
    const [port] = await once(app, 'message')
    await use(`http://localhost:${port}`)
    app.kill()
  },
})
