import { randomUUID } from 'node:crypto'
import { afterAll, expect, test } from 'vitest'
import { openMarketplace } from '../../marketplace.ts'

const market = await openMarketplace()
afterAll(() => market.stop())

async function storeDocument(owner: string) {
  const path = `${owner}/${randomUUID()}.jpg`
  await market.asOwner(
    `insert into storage.objects (bucket_id, name, version) values ('seller-verifications', $1, $2)`,
    [path, randomUUID()],
  )
  return path
}

async function apply(user: string, columns: Record<string, unknown> = {}) {
  const application = {
    user_id: user,
    id_type: 'Passport',
    government_id_url: await storeDocument(user),
    selfie_url: await storeDocument(user),
    gcash_qr_url: await storeDocument(user),
    social_link: 'https://social.test/me',
    legal_age_confirmed: true,
    ...columns,
  }
  return market.insert(user, 'seller_verifications', application)
}

test('an application names only stored documents of its applicant', async () => {
  const { seller, other } = market
  const foreign = await storeDocument(other)
  for (const column of ['government_id_url', 'selfie_url', 'gcash_qr_url']) {
    for (const path of [foreign, `${seller}/../${foreign}`, `${seller}/not-there.jpg`, null]) {
      expect((await apply(seller, { [column]: path })).error?.message).toBe('Upload your three photos first.')
    }
  }
  expect((await apply(seller, { user_id: other })).error?.code).toBe('42501')
  expect((await apply(seller, { status: 'approved' })).error?.code).toBe('42501')
  expect((await apply(seller)).error).toBeNull()
})

const decide = (id: string, status: string) =>
  market.clientFor(market.admin).from('seller_verifications').update({ status }).eq('id', id).throwOnError()

/** Whether the profile has the "verified" mark. Also checks that the badge follows it. */
async function isVerified(user: string) {
  const { data } = await market
    .clientFor(null)
    .from('profiles')
    .select('verified, user_badges(badge_code)')
    .eq('id', user)
    .single()
    .throwOnError()
  expect(data.user_badges).toEqual(data.verified ? [{ badge_code: 'verified_identity' }] : [])
  return data.verified
}

test('a member applies again only after the latest application was turned down', async () => {
  const { id: user } = await market.createUser()
  const first = (await apply(user)).data!.id
  expect((await apply(user)).error?.message).toBe('Your application is already under review.')
  await decide(first, 'approved')
  expect((await apply(user)).error?.message).toBe('You are already verified.')
  await decide(first, 'suspended')
  await decide((await apply(user)).data!.id, 'approved')
  await decide(first, 'rejected')
  expect(await isVerified(user)).toBe(true)
})

test.each([
  [false, ['approved'], true],
  [false, ['approved', 'rejected'], false],
  [false, ['approved', 'pending'], false],
  [true, ['rejected'], true],
])('verified by hand: %s, then %j leaves verified: %s', async (byHand, decisions, result) => {
  const { id: user } = await market.createUser()
  await market.asOwner('update profiles set verified = $2 where id = $1', [user, byHand])
  const { id } = (await apply(user)).data!
  for (const status of decisions) await decide(id, status)
  expect(await isVerified(user)).toBe(result)
})

test('only admins open a document, and only they and its applicant read an application', async () => {
  const { id: user } = await market.createUser()
  const selfie_url = await storeDocument(user)
  const { id } = (await apply(user, { selfie_url })).data!
  for (const reader of [user, market.other, market.moderator, market.admin, null]) {
    const client = market.clientFor(reader)
    const link = await client.storage.from('seller-verifications').createSignedUrl(selfie_url, 600)
    const { data: rows } = await client.from('seller_verifications').select('id').eq('id', id)
    expect([link.error === null, rows?.length === 1]).toEqual([
      reader === market.admin,
      reader === market.admin || reader === user,
    ])
  }
  await market.clientFor(user).from('seller_verifications').update({ status: 'approved' }).eq('id', id)
  expect(await isVerified(user)).toBe(false)
})
