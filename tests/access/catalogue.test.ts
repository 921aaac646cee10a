import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestBackend, type TestBackend } from '../../local-backend/testing/start-test-backend.ts'

let backend: TestBackend
let member: string
let moderator: string
let admin: string

beforeAll(async () => {
  backend = await startTestBackend()
  member = (await backend.createUser()).id
  moderator = (await backend.createUser({ staffRole: 'moderator' })).id
  admin = (await backend.createUser({ staffRole: 'admin' })).id
}, 30_000)
afterAll(() => backend.stop())

test.each([
  ['everybody', ['dozad_cards', 'pokemon_cards', 'pokemon_sets', 'op_yuyutei_prices', 'op_yuyutei_sets']],
  ['members', ['pokemon_scrydex_cards', 'pokemon_scrydex_prices']],
  [
    'nobody',
    [
      'pokemon_scrydex_expansions',
      'pokemon_scrydex_price_history',
      'pokemon_scrydex_sync_jobs',
      'pokemon_scrydex_coverage',
      'lorcana_scrydex_cards',
      'lorcana_scrydex_prices',
      'op_en_scrydex_cards',
      'op_en_scrydex_prices',
      'riftbound_scrydex_cards',
      'riftbound_scrydex_prices',
      'gundam_yuyutei_prices',
      'op_yuyutei_price_history',
      'op_yuyutei_settings',
      'holvane_fx_rates',
    ],
  ],
])('%s may read these tables directly', async (readers, tables) => {
  for (const table of tables) {
    const asVisitor = await backend.clientFor(null).from(table).select()
    const asMember = await backend.clientFor(member).from(table).select()
    expect([table, !asVisitor.error, !asMember.error]).toEqual([
      table,
      readers === 'everybody',
      readers !== 'nobody',
    ])
  }
})

test('admins keep the One Piece catalogue, nobody else', async () => {
  const save = (user: string | null) =>
    backend.clientFor(user).from('dozad_cards').upsert({ code: 'OP01-001', name: 'Zoro' }).select()
  for (const user of [null, member, moderator]) expect((await save(user)).error?.code).toBe('42501')
  expect((await save(admin)).data).toMatchObject([{ code: 'OP01-001' }])

  const remove = (user: string) =>
    backend.clientFor(user).from('dozad_cards').delete().eq('code', 'OP01-001').select()
  expect((await remove(member)).data).toEqual([])
  expect((await remove(admin)).data).toHaveLength(1)
})
