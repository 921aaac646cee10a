import { afterAll, expect, test, vi } from 'vitest'
import { findBuyers } from '@/lib/deals/sales/use-buyer-search'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
afterAll(() => market.stop())

vi.mock('@/lib/backend/supabase', () => ({
  get supabase() {
    return market.clientFor(market.seller)
  },
}))

test.each([
  ['John P.', 'John P.'],
  ["D'Angelo", 'D’Angelo Reyes'],
])('a seller who types "%s" finds the buyer "%s"', async (typed, name) => {
  for (const letter of 'abcdefgh') await market.createUser({ displayName: `John P${letter}` })
  await market.createUser({ displayName: name })
  expect((await findBuyers(typed, market.seller))[0]).toMatchObject({ display_name: name })
})
