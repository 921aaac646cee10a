import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
afterAll(() => market.stop())
const { buyer, other, moderator, admin, clientFor, asOwner } = market

const HOLDINGS: Record<string, object> = {
  op_portfolio_holdings: { user_id: buyer, card_code: 'OP01-001', rarity_section: 'L', quantity: 1 },
  portfolio_holdings: {
    user_id: buyer,
    game: 'pokemon',
    card_code: 'base1-4',
    card_name: 'Charizard',
    quantity: 1,
  },
}

test.each(Object.entries(HOLDINGS))('%s can only be read and changed by their owner', async (table, row) => {
  const rowsOf = (user: string | null) => clientFor(user).from(table)
  const { id } = (await rowsOf(buyer).insert(row).select('id').single().throwOnError()).data
  for (const user of [other, moderator, admin]) {
    expect((await rowsOf(user).select()).data).toEqual([])
    expect((await rowsOf(user).update({ quantity: 2 }).eq('id', id).select()).data).toEqual([])
    expect((await rowsOf(user).delete().eq('id', id).select()).data).toEqual([])
    expect((await rowsOf(user).insert(row)).error?.code).toBe('42501')
  }
  expect((await rowsOf(null).select()).error?.code).toBe('42501')
  expect((await rowsOf(buyer).update({ user_id: other }).eq('id', id)).error?.code).toBe('42501')
})

test.each([
  ['op_portfolio_holdings', { quantity: 0 }],
  ['op_portfolio_holdings', { cost_basis_php: 'NaN' }],
  ['portfolio_holdings', { graded_reference_price_php: 'NaN' }],
  ['portfolio_holdings', { image_url: 'javascript:alert(1)' }],
  ['portfolio_holdings', { game: 'lorcana' }],
])('%s refuse %o', async (table, fault) => {
  const { error } = await clientFor(buyer)
    .from(table)
    .insert({ ...HOLDINGS[table], ...fault })
  expect(error?.code).toBe('23514')
})

test('an owner can read and disable their share, but not change its token or snapshot', async () => {
  const token = 'a'.repeat(24)
  await asOwner('insert into portfolio_shares (user_id, share_token) values ($1, $2)', [buyer, token])
  const sharesOf = (user: string | null) => clientFor(user).from('portfolio_shares')
  const disable = (user: string) => sharesOf(user).update({ is_active: false }).eq('user_id', buyer).select()
  for (const user of [other, moderator, admin]) {
    expect((await sharesOf(user).select()).data).toEqual([])
    expect((await disable(user)).data).toEqual([])
  }
  const refused = await Promise.all([
    sharesOf(null).select().eq('share_token', token),
    sharesOf(other).insert({ user_id: other, share_token: 'b'.repeat(24) }),
    sharesOf(buyer)
      .update({ share_token: 'b'.repeat(24) })
      .eq('user_id', buyer),
    sharesOf(buyer)
      .update({ snapshot_json: { owner: { verified: true } } })
      .eq('user_id', buyer),
  ])
  expect(new Set(refused.map(({ error }) => error?.code))).toEqual(new Set(['42501']))
  expect((await disable(buyer)).data).toHaveLength(1)
})
