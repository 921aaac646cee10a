import { afterAll, describe, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
const { admin, moderator, buyer, asOwner, clientFor } = market
afterAll(() => market.stop())

const SCAN = {
  cards_scanned: 1,
  duration_ms: 1,
  coverage_pct: 56.7,
  fully_automated: 1,
  partial: 0,
  manual: 0,
  unsupported: 0,
}
const REPORT = { batch_name: 'Locals', deck_count: 1, avg_coverage_pct: 56.7 }

describe.each([
  ['dozad_effect_coverage_scans', SCAN, 'scanned_at', 0],
  ['meta_coverage_reports', REPORT, 'created_at', 1],
])('%s', (table, fields, time, deletedByAdmin) => {
  const rowsOf = (user: string | null) => clientFor(user).from(table)
  const insert = (user: string | null, more = {}) =>
    rowsOf(user)
      .insert({ ...fields, payload: {}, ...more })
      .select()
      .single()

  test('is closed to all but admins', async () => {
    const { data: row } = await insert(admin)
    for (const stranger of [moderator, buyer, null]) {
      expect((await rowsOf(stranger).insert({ ...fields, payload: {} })).error?.code).toBe('42501')
      expect((await rowsOf(stranger).select()).data ?? []).toEqual([])
      await rowsOf(stranger).delete().eq('id', row.id)
    }
    expect((await rowsOf(admin).select().eq('id', row.id)).data).toHaveLength(1)
  })

  test('refuses rows with a forged author or time, and all updates', async () => {
    expect((await insert(admin, { created_by: buyer })).error?.code).toBe('42501')
    expect((await insert(admin, { [time]: '2099-01-01' })).error?.code).toBe('42501')
    expect((await rowsOf(admin).update({ payload: {} }).eq('created_by', admin)).error?.code).toBe('42501')
  })

  test("keeps a row beyond its author's account, for the other admins", async () => {
    const { id: author } = await market.createUser()
    await asOwner(`insert into user_roles (user_id, role) values ($1, 'admin')`, [author])
    const { data: row } = await insert(author)
    await asOwner('delete from auth.users where id = $1', [author])
    expect((await rowsOf(admin).select().eq('id', row.id)).data).toMatchObject([{ created_by: null }])
    expect((await rowsOf(admin).delete().eq('id', row.id).select()).data ?? []).toHaveLength(deletedByAdmin)
  })
})
