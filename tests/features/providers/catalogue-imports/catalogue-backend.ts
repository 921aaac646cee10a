import { afterAll, afterEach, beforeEach, vi } from 'vitest'
import { type MockProvider, startMock } from '../../../../local-backend/providers/mock-provider.ts'
import { openMarketplace } from '../../../marketplace.ts'

/** Starts a backend for one test file. Every test starts with empty catalogues. */
export async function openCatalogues() {
  const market = await openMarketplace()
  Object.assign(process.env, { SUPABASE_URL: market.url, SUPABASE_SERVICE_ROLE_KEY: market.serviceRoleKey })
  beforeEach(
    async () => void (await market.asOwner('truncate dozad_cards, pokemon_cards, pokemon_sets cascade')),
  )
  afterEach(() => vi.unstubAllEnvs())
  afterAll(() => market.stop())
  return market
}

/** Starts a mock source, and points the app to it. Every test starts without faults. */
export async function playSource(mock: MockProvider) {
  const source = await startMock(mock)
  Object.assign(process.env, source.settings, { DEMO_PROVIDERS: '1' })
  beforeEach(() => source.reset())
  afterAll(() => source.stop())
  return source
}
