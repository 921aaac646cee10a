import { expect, test } from 'vitest'
import { readBaseUrl } from './settings.ts'

test('a public address may end in a slash, and needs its scheme', () => {
  const read = (SITE_URL?: string) => readBaseUrl('SITE_URL', { SITE_URL })
  expect([read(), read('https://example.com'), read('https://example.com/')]).toEqual([
    undefined,
    'https://example.com',
    'https://example.com',
  ])
  expect(() => read('example.com')).toThrow('SITE_URL has to start with https://')
})
