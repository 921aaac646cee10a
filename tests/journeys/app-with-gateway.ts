import { startAiGateway } from '../ai-gateway.ts'
import { test as base } from './page'
import { startSecondApp } from './second-app'

/**
 * Like any app after `npm start`, that of the journeys has no AI gateway. A journey with this `test` gets a
 * second app with the same build and backend, and an AI gateway for itself.
 */
export const test = base.extend<{ gateway: Awaited<ReturnType<typeof startAiGateway>> }>({
  // biome-ignore lint/correctness/noEmptyPattern: the runner reads a fixture's needs from this pattern
  gateway: async ({}, use) => {
    const gateway = await startAiGateway()
    await use(gateway)
    await gateway.close()
  },
  baseURL: async ({ gateway }, use) => {
    const app = await startSecondApp({ AI_GATEWAY_URL: gateway.url })
    await use(app.url)
    app.child.kill()
  },
})
