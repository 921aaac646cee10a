import { startAiGateway } from '../ai-gateway.ts'
import { test as base } from './page'
import { startSecondApp } from './second-app'

/**
 * Gives each journey a second app with the same build and backend, and an AI gateway of its own. The app that
 * all journeys share has no gateway, like any app after `npm start`.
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
