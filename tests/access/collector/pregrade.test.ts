import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
afterAll(() => market.stop())
const { buyer, other, moderator, admin, clientFor } = market

const scansOf = (user: string | null) => clientFor(user).from('pregrade_scans')
const storeScan = async (user: string, metadata = {}): Promise<string> =>
  (await scansOf(user).insert({ metadata }).select('id').single().throwOnError()).data.id

test('only its owner can read a scan, and nobody can change, delete or forge one directly', async () => {
  const id = await storeScan(buyer)
  for (const user of [other, moderator, admin])
    expect((await scansOf(user).select().eq('id', id)).data).toEqual([])
  const refused = await Promise.all([
    scansOf(null).select(),
    scansOf(buyer).delete().eq('id', id),
    scansOf(buyer).update({ metadata: {} }).eq('id', id),
    ...[
      { user_id: other },
      { month_key: '2000-01' },
      { scan_type: 'admin' },
      { review_status: 'reviewed' },
    ].map((row: Record<string, unknown>) => scansOf(buyer).insert(row)),
  ])
  expect(new Set(refused.map(({ error }) => error?.code))).toEqual(new Set(['42501']))
})

test.each([
  ['photos', { calibration: {} }],
  ['too much', { thumbnail: 'x'.repeat(400_001) }],
  ['a list', []],
])("a member's scan cannot hold %s", async (_, metadata) => {
  await expect(storeScan(moderator, metadata)).rejects.toMatchObject({ code: '23514' })
})

test('six scans in one request are refused, but not to an admin', async () => {
  const six = Array(6).fill({ metadata: {} })
  expect((await scansOf(other).insert(six)).error?.message).toBe('MONTHLY_LIMIT_REACHED')
  expect((await scansOf(admin).insert(six)).error).toBeNull()
})

test('only the owner empties a scan, and it stays empty', async () => {
  const scan_id = await storeScan(admin, { thumbnail: 'x', calibration: {} })
  const read = async () => (await scansOf(admin).select().eq('id', scan_id).single()).data
  await clientFor(other).rpc('delete_pregrade_scan', { scan_id }).throwOnError()
  expect((await read()).deleted_at).toBeNull()

  await clientFor(admin).rpc('delete_pregrade_scan', { scan_id }).throwOnError()
  const { error } = await clientFor(admin).rpc('refine_pregrade_centering', {
    scan_id,
    side: 'front',
    guides: {},
  })
  expect(error?.message).toBe('Scan not found.')
  const { metadata, listed_metadata } = await read()
  expect([metadata, listed_metadata]).toEqual([{}, {}])
})

test("border corrections are written for one's own scan, and feedback by admins as themselves", async () => {
  const scan_id = await storeScan(buyer)
  const correct = (user: string, user_id: string) =>
    clientFor(user)
      .from('pregrade_centering_calibration')
      .insert({ scan_id, user_id, side: 'back', user_guides: {}, ratios: {} })
  const judge = (user: string, reviewer_id: string) =>
    clientFor(user).from('pregrade_feedback').insert({ scan_id, reviewer_id, accuracy: 'accurate' })

  for (const refused of [
    correct(other, other),
    correct(buyer, other),
    judge(moderator, moderator),
    judge(admin, buyer),
  ]) {
    expect((await refused).error?.code).toBe('42501')
  }
  await correct(buyer, buyer).throwOnError()
  await judge(admin, admin).throwOnError()
  expect((await clientFor(buyer).from('pregrade_feedback').select()).data).toEqual([])
})
