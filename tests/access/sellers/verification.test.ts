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
  return market.clientFor(user).from('seller_verifications').insert(application).select('id').single()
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
  expect((await apply(seller)).error).toBeNull()
})
