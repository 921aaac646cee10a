import { afterAll, expect, test } from 'vitest'
import { startTestBackend } from '../../../local-backend/testing/start-test-backend.ts'

const backend = await startTestBackend()
afterAll(() => backend.stop())

test('only the service key makes the first super admin, of a known account, and only once', async () => {
  const [founder, other] = [await backend.createUser(), await backend.createUser()]
  const promote = async (account_email: string, client = backend.serviceClient) =>
    (await client.rpc('make_first_super_admin', { account_email })).error?.message

  expect(await promote(founder.email, backend.clientFor(founder.id))).toMatch(/permission denied/)
  expect(await promote('nobody@holvane.test')).toMatch(/No confirmed account/)
  expect(await promote(founder.email.toUpperCase())).toBeUndefined()
  expect(await promote(other.email)).toMatch(/super admin already/)
  const roles = backend.clientFor(founder.id).from('user_roles').select('role')
  expect((await roles).data).toEqual([{ role: 'super_admin' }])
})
