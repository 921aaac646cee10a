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

test('others are heard between two bodies of many parts, and a picture waits for neither', async () => {
  const ended: string[] = []
  const many = `[${'[],'.repeat(150_000)}[]]`
  const bodies = { first: many, second: many, picture: 'x'.repeat(5_000_000) }
  const started = performance.now()
  await Promise.all(
    Object.entries(bodies).map(async ([name, body]) => {
      await send(body)
      ended.push(name)
    }),
  )
  expect(ended.at(-1)).toBe('second')
  expect(performance.now() - started).toBeGreaterThan(200)
})

test('one sender can have only so many bodies wait in memory', async () => {
  const many = `[${'[],'.repeat(51_000)}[]]`
  const answers = await Promise.allSettled(Array.from({ length: 30 }, () => send(many)))
  expect(answers.find(({ status }) => status === 'rejected')).toMatchObject({ reason: { status: 429 } })
})
