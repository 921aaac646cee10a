import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestBackend, type TestBackend } from '../../../local-backend/testing/start-test-backend.ts'

let backend: TestBackend
let member: string
let moderator: string
let admin: string

beforeAll(async () => {
  backend = await startTestBackend()
  member = (await backend.createUser()).id
  moderator = (await backend.createUser({ staffRole: 'moderator' })).id
  admin = (await backend.createUser({ staffRole: 'admin' })).id
})
afterAll(() => backend.stop())

test.each([
  ['everybody', ['dozad_cards', 'pokemon_cards', 'pokemon_sets', 'op_yuyutei_prices', 'op_yuyutei_sets']],
  ['members', ['pokemon_scrydex_cards', 'pokemon_scrydex_prices']],
  [
    'nobody',
    [
      'pokemon_scrydex_coverage',
      'lorcana_scrydex_prices',
      'gundam_yuyutei_prices',
      'op_yuyutei_settings',
      'holvane_fx_rates',
    ],
  ],
])('%s may read these tables directly', async (readers, tables) => {
  const readAs = async (user: string | null) => {
    const client = backend.clientFor(user)
    const answers = await Promise.all(tables.map((table) => client.from(table).select().limit(1)))
    return tables.filter((_, index) => !answers[index]?.error)
  }
  expect(await readAs(null)).toEqual(readers === 'everybody' ? tables : [])
  expect(await readAs(member)).toEqual(readers === 'nobody' ? [] : tables)
})

test('only admins can change the One Piece catalogue', async () => {
  const save = (user: string | null) =>
    backend.clientFor(user).from('dozad_cards').upsert({ code: 'OP01-001', name: 'Zoro' }).select()
  for (const user of [null, member, moderator]) expect((await save(user)).error?.code).toBe('42501')
  expect((await save(admin)).data).toMatchObject([{ code: 'OP01-001' }])

  const remove = (user: string) =>
    backend.clientFor(user).from('dozad_cards').delete().eq('code', 'OP01-001').select()
  expect((await remove(member)).data).toEqual([])
  expect((await remove(admin)).data).toHaveLength(1)
})
