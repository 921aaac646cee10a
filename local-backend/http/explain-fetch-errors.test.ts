import { expect, onTestFinished, test } from 'vitest'
import { findFreePort } from '../../scripts/ports.ts'
import { explainFetchErrors } from './explain-fetch-errors.ts'

test('a failed request names the address and the reason, and none of its secrets', async () => {
  const { fetch } = globalThis
  onTestFinished(() => void Object.assign(globalThis, { fetch }))
  explainFetchErrors()
  const origin = `http://127.0.0.1:${await findFreePort()}`
  await expect(globalThis.fetch(`${origin}/?key=secret`)).rejects.toThrow(
    new TypeError(`fetch failed: ${origin} (ECONNREFUSED)`),
  )
})
