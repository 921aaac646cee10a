import { expect, test } from 'vitest'
import { startTestBackend } from '../testing/start-test-backend.ts'

test('the health check succeeds while slow requests keep the database busy', async () => {
  const backend = await startTestBackend()
  let underWay = 6
  const slowly = Array.from({ length: underWay }, () =>
    backend.database
      .as({ role: 'anon', claims: { role: 'anon' } }, (query) =>
        query('select count(*) from generate_series(1, 500000)'),
      )
      .then(() => underWay--),
  )
  const { status } = await fetch(`${backend.url}/health`)
  expect(status).toBe(200)
  expect(underWay).toBeGreaterThan(0)
  await Promise.all(slowly)
  await backend.stop()
})
