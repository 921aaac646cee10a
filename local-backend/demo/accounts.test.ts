import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestBackend, type TestBackend } from '../testing/start-test-backend.ts'
import { DEMO_ACCOUNTS, seedDemoAccounts } from './accounts.ts'

let backend: TestBackend
beforeAll(async () => {
  backend = await startTestBackend()
  await seedDemoAccounts(backend.database, 'demo password')
})
afterAll(() => backend.stop())

test.each(DEMO_ACCOUNTS)('$email signs in with the role $role', async ({ email, role, name }) => {
  const client = backend.clientFor(null)
  const { data } = await client.auth.signInWithPassword({ email, password: 'demo password' })
  const id = data.user?.id
  expect((await client.from('user_roles').select('role').eq('user_id', id)).data).toEqual(
    role ? [{ role }] : [],
  )
  const { data: profile } = await client
    .from('profiles')
    .select('display_name, verified')
    .eq('id', id)
    .single()
  expect(profile).toEqual({ display_name: name, verified: /^(seller|bidder)@/.test(email) })
})
