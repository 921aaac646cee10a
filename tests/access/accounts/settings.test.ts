import { afterAll, expect, test } from 'vitest'
import { EMPTY_PREFS } from '../../../src/lib/listings/seller-prefs.ts'
import { DEFAULT_NOTIFICATION_PREFS } from '../../../src/lib/notifications/notification-prefs.ts'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
afterAll(() => market.stop())

test.each([
  ['seller_preferences', EMPTY_PREFS],
  ['notification_prefs', { ...DEFAULT_NOTIFICATION_PREFS, updated_at: '2026-01-01' }],
])('members save their %s again and again, and nobody else’s', async (table, row) => {
  const save = async (user: string, owner: string) =>
    (
      await market
        .clientFor(user)
        .from(table)
        .upsert({ ...row, user_id: owner }, { onConflict: 'user_id' })
    ).error?.code
  const { buyer, other } = market
  expect([await save(buyer, buyer), await save(buyer, buyer), await save(other, buyer)]).toEqual([
    undefined,
    undefined,
    '42501',
  ])
})
