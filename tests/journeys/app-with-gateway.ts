import { startAiGateway } from '../ai-gateway.ts'
import { test as base } from './page'
import { startSecondApp } from './second-app'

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
    const app = await startSecondApp({ AI_GATEWAY_URL: gateway.url })
    await use(app.url)
    app.child.kill()
  },
})
