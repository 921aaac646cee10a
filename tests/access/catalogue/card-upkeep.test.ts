import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
afterAll(() => market.stop())

const report = (user: string | null, codes: unknown[]) =>
  market.clientFor(user).rpc('report_missing_cards', { codes })
const queueOf = (user: string) => market.clientFor(user).from('dozad_missing_cards')

test('a report counts each missing card once, and reopens one that staff have closed', async () => {
  expect((await report(market.buyer, ['op09-002', 'OP09-001', 'OP09-002'])).data).toEqual([
    'OP09-002',
    'OP09-001',
  ])
  const answer = { status: 'ignored', resolved_by: market.admin, notes: 'A typo' }
  const respond = (columns: object) => queueOf(market.admin).update(columns).eq('card_code', 'OP09-002')
  expect((await respond({ ...answer, resolved_by: market.buyer })).error?.code).toBe('42501')
  await respond(answer).throwOnError()

  expect((await report(market.other, ['OP09-002'])).data).toEqual([])
  const { data } = await queueOf(market.admin).select().eq('card_code', 'OP09-002')
  expect(data).toMatchObject([
    { status: 'pending', occurrences: 2, reported_by: market.buyer, notes: 'A typo' },
  ])
})

test('reports by visitors and malformed reports are refused as a whole', async () => {
  const tooMany = Array.from({ length: 51 }, (_, place) => `ZZ-${place}`)
  for (const codes of [[], ['ZZ-1', 'ZZ-1_P1'], ['ZZ-1', null], ['Z'.repeat(41)], tooMany]) {
    expect((await report(market.buyer, codes)).error).not.toBeNull()
  }
  expect((await report(null, ['ZZ-1'])).error).not.toBeNull()
  expect(await market.asOwner(`select from dozad_missing_cards where card_code like 'Z%'`)).toEqual([])
})

test.each(['buyer', 'moderator'] as const)('a %s neither reads nor changes the queue', async (who) => {
  await report(market[who], ['OP09-003'])
  const queue = queueOf(market[who])
  const answers = await Promise.all([
    queue.select(),
    queue.update({ status: 'resolved', resolved_by: market[who] }).eq('card_code', 'OP09-003').select(),
    queue.delete().eq('card_code', 'OP09-003').select(),
  ])
  expect(answers.map(({ data }) => data)).toEqual([[], [], []])
})

test('only admins store photos of cards, only pictures, and nobody deletes one', async () => {
  const png = new Blob([Buffer.from('89504e470d0a1a0a00000000', 'hex')], { type: 'image/png' })
  const bucketOf = (user: string) => market.clientFor(user).storage.from('dozad-cards')
  const stores = async (user: string, file: Blob) =>
    !(await bucketOf(user).upload('A-1.png', file, { upsert: true })).error
  expect(await stores(market.moderator, png)).toBe(false)
  expect(await stores(market.admin, new Blob(['<svg/>'], { type: 'image/svg+xml' }))).toBe(false)
  expect([await stores(market.admin, png), await stores(market.admin, png)]).toEqual([true, true])
  expect(await stores(market.buyer, png)).toBe(false)
  expect((await bucketOf(market.buyer).upload('A-2.png', png)).error).not.toBeNull()
  await bucketOf(market.admin).remove(['A-1.png'])
  expect((await fetch(bucketOf(market.admin).getPublicUrl('A-1.png').data.publicUrl)).status).toBe(200)
})
