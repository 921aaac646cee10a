import { expect, test } from 'vitest'
import { limitParts } from './body-parts.ts'

function send(body: string) {
  const headers = { 'content-length': String(body.length) }
  return limitParts(new Request('http://localhost', { method: 'POST', headers, body })).text()
}

test('a large body may hold a picture, but not countless values', async () => {
  const picture = JSON.stringify({ photo: 'x'.repeat(5_000_000) })
  expect(await send(picture)).toBe(picture)
  await expect(send(`[${'[],'.repeat(2_000_000)}[]]`)).rejects.toMatchObject({ status: 413 })
  await expect(send('a&'.repeat(4_000_000))).rejects.toMatchObject({ status: 413 })
})
