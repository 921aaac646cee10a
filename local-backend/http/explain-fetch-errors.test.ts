import { expect, onTestFinished, test } from 'vitest'
import { findFreePort } from '../../scripts/ports.ts'
import { explainFetchErrors } from './explain-fetch-errors.ts'

test('the error of a failed request names its origin and the cause, but no query parameters', async () => {
  const { fetch } = globalThis
  onTestFinished(() => void Object.assign(globalThis, { fetch }))
  explainFetchErrors()
  const origin = `http://127.0.0.1:${await findFreePort()}`
  await expect(globalThis.fetch(`${origin}/?key=secret`)).rejects.toThrow(
    new TypeError(`fetch failed: ${origin} (ECONNREFUSED)`),
  )
})
