import { afterAll, beforeEach, expect, test } from 'vitest'
import { listCards, listJobs, listSets } from '@/lib/providers/price-tracker/cache-reads.server'
import { upsertPptSets } from '@/lib/providers/price-tracker/cache-writes.server'
import {
  syncCardDetails,
  syncPopReports,
  syncPriceHistory,
} from '@/lib/providers/price-tracker/card-syncs.server'
import { extractPptCardsArray } from '@/lib/providers/price-tracker/extract'
import { setCardsInput } from '@/lib/providers/price-tracker/ppt-schemas'
import { syncCardsOfSet } from '@/lib/providers/price-tracker/set-cards-sync.server'
import { syncSets } from '@/lib/providers/price-tracker/sets-sync.server'
import { startMock } from '../../../local-backend/providers/mock-provider.ts'
import { priceTrackerMock } from '../../../local-backend/providers/price-tracker.ts'
import { startTestBackend } from '../../../local-backend/testing/start-test-backend.ts'

const [backend, provider] = await Promise.all([startTestBackend(), startMock(priceTrackerMock)])
Object.assign(process.env, provider.settings, {
  SUPABASE_URL: backend.url,
  SUPABASE_SERVICE_ROLE_KEY: backend.serviceRoleKey,
})
beforeEach(() => provider.reset())
afterAll(() => Promise.all([backend.stop(), provider.stop()]))

const card = { providerCardId: 'tracker-dunes-1', dryRun: false, days: 3 }

test.each([
  [{ data: { id: 1, cards: [{}, {}] } }, 'data', 1],
  [{ data: [], cards: [] }, 'data', 0],
  [{ total: 2, data: [], sets: [{}, {}] }, 'sets', 2],
  [0, 'none', 0],
])('the cards of %j lie at %s', (answer, location, length) => {
  expect(extractPptCardsArray(answer)).toMatchObject({ location, cards: { length } })
})

test('the later of two records counts, an empty id is skipped, and samples replace nothing', async () => {
  expect(await upsertPptSets([{ id: 'sv8' }, { id: 'sv8', name: 'Kept' }, { id: '', code: 'X' }])).toBe(1)
  expect(await syncSets({ dryRun: true })).toMatchObject({ imported: 4 })
  expect(await listSets()).toContainEqual(expect.objectContaining({ provider_set_id: 'sv8', name: 'Kept' }))
})

test('a set without a numeric id is asked for by name, and for no more cards than it has', async () => {
  await syncSets({ dryRun: false })
  expect(await syncCardsOfSet(setCardsInput.parse({ setId: 'tracker-reefs' }))).toMatchObject({
    imported: 6,
    pricesImported: 6,
    requestUrl: '/api/v2/cards?set=Mock%20Reefs&limit=6&offset=0',
  })
  expect(await provider.listRequests('set=Mock+Reefs')).toHaveLength(1)
  expect(await listCards({ search: 'GECKO', limit: 9 })).toHaveLength(1)
  expect(await listCards({ search: '%', limit: 9 })).toEqual([])
})

test('the prices, the price history and the population reports of one card are imported', async () => {
  await syncCardsOfSet(setCardsInput.parse({ setId: 'tracker-dunes', limit: 1 }))
  await syncCardDetails(card)
  expect(await listCards({ providerSetId: 'tracker-dunes', limit: 9 })).toHaveLength(1)
  const { rows } = await backend.database.query(
    `select 1 from pokemon_ppt_prices where provider_card_id = '900001'`,
  )
  expect(rows).toHaveLength(1)
  expect(await syncPriceHistory(card)).toMatchObject({ historyImported: 3 })
  expect(await syncPopReports(card)).toMatchObject({ popReportsImported: 2 })
})

test('a history that is not found is a warning, and one that is refused a failure', async () => {
  await provider.addFault({ when: [], times: 2, answer: { status: 404 } })
  expect(await syncPriceHistory(card)).toMatchObject({
    warning: 'Price history endpoint not available for this card.',
  })
  await provider.addFault({ when: [], times: 2, answer: { status: 500, body: 'Down' } })
  await expect(syncPriceHistory(card)).rejects.toThrow('PPT 500: Down')
  expect((await listJobs())[0]).toMatchObject({ status: 'error' })
})
