import { expect, test, vi } from 'vitest'
import { fetchImage } from '@/lib/providers/catalogue-imports/images/fetch-image.server'
import {
  copyCardImages,
  countCardImages,
  readFailedCardImages,
} from '@/lib/providers/catalogue-imports/one-piece/card-images.server'
import { copyPokemonImages } from '@/lib/providers/catalogue-imports/pokemon/pokemon-images.server'
import { tcgdexMock } from '../../../../local-backend/providers/pokemon-catalogues.ts'
import { openCatalogues, playSource } from './catalogue-backend.ts'

const market = await openCatalogues()
const host = await playSource(tcgdexMock)
const picture = (name: string) => `${host.url}/images/${name}`
const LIMITS = { maxBytes: 10_000, timeoutMs: 20_000, tooLarge: (bytes: number) => `Too large (${bytes}B)` }

test('a batch copies pending images and records failures, which only a retry repeats', async () => {
  const cards = ['OP01-001', 'OP01-002', 'OP01-003'].map((code) => ({
    code,
    name: code,
    set_code: 'OP-01',
    image_url: picture(`${code}.png`),
  }))
  await market.serviceClient
    .from('dozad_cards')
    .insert([...cards, { code: 'P-001', name: 'Bare' }])
    .throwOnError()
  await host.addFault({ when: ['OP01-002'], answer: { status: 404 } })

  expect(await copyCardImages({ limit: 2 })).toEqual({
    processed: 2,
    succeeded: 1,
    failed: 1,
    remaining: 1,
    errors: [{ code: 'OP01-002', error: 'HTTP 404' }],
  })
  const copy = await fetch(`${market.url}/storage/v1/object/public/card-images/op-01/OP01-001.png`)
  expect([copy.status, copy.headers.get('cache-control')]).toEqual([
    200,
    'public, max-age=31536000, immutable',
  ])
  expect(await countCardImages()).toMatchObject({
    total: 4,
    synced: 1,
    failed: 1,
    other: 2,
    missing: 1,
    coverage_pct: 25,
  })

  expect(await copyCardImages({ limit: 25, codes: [] })).toMatchObject({ processed: 1, remaining: 0 })
  expect(await readFailedCardImages()).toMatchObject([{ code: 'OP01-002', image_sync_error: 'HTTP 404' }])
  expect(await copyCardImages({ limit: 25, retryFailed: true })).toMatchObject({ processed: 1, succeeded: 1 })
  expect(await readFailedCardImages()).toEqual([])

  const named = await copyCardImages({ limit: 1, codes: ['op01-001', 'OP01-001', 'P-001', 'OP99-999'] })
  expect(named).toMatchObject({ processed: 2, succeeded: 1, failed: 0 })
})

test('repeated retries reach every failed image', async () => {
  const cards = ['OP03-001', 'OP03-002'].map((code) => ({
    code,
    name: code,
    image_url: 'http://localhost:9/',
  }))
  await market.serviceClient.from('dozad_cards').insert(cards).throwOnError()
  await copyCardImages({ limit: 2 })
  const retry = async () => (await copyCardImages({ limit: 1, retryFailed: true })).errors[0]?.code
  expect([await retry(), await retry()]).toEqual(['OP03-001', 'OP03-002'])
})

test('two ids that differ only in a forbidden character get a file each', async () => {
  const cards = ['ex10-!', 'ex10-?'].map((card_id) => ({
    card_id,
    name: 'Unown',
    set_id: '',
    language: 'en',
    source: 'tcgdex',
    image_small_url: picture('unown.jpg'),
  }))
  await market.serviceClient.from('pokemon_cards').insert(cards).throwOnError()
  await copyPokemonImages({ limit: 20 })
  const file = { url: expect.stringMatching(/\/pokemon\/en\/misc\/ex10-_-\w{8}\.jpg\?/) }
  expect(await market.asOwner('select distinct holvane_image_url as url from pokemon_cards')).toEqual([
    file,
    file,
  ])
})

test("the copy of a card's picture gets a new URL only when the picture has changed", async () => {
  async function copyFrom(file: string) {
    const card = { code: 'OP02-001', name: 'Newgate', image_url: picture(file) }
    await market.serviceClient.from('dozad_cards').upsert(card).throwOnError()
    await copyCardImages({ limit: 1, codes: [card.code] })
    return market.asOwner('select holvane_image_url from dozad_cards')
  }
  const first = await copyFrom('old.png')
  expect(await copyFrom('old.png')).toEqual(first)
  expect(await copyFrom('new.png')).not.toEqual(first)
})

const redirectTo = (location: string) => ({ status: 302, headers: { location } })

test.each([
  [{ body: '' }, 'Empty body'],
  [{ body: 'x'.repeat(10_001) }, 'Too large (10001B)'],
  [{ body: '<svg onload="alert(1)"/>', headers: { 'content-type': 'image/png' } }, 'Not a raster image'],
  [redirectTo('file:///etc/passwd'), 'Not an http or https address'],
  [redirectTo('http://169.254.169.254/latest'), 'not allowed'],
  [redirectTo('http://localhost:9/'), 'not allowed'],
  [redirectTo('http://[::ffff:127.0.0.1]:9/'), 'not allowed'],
  [redirectTo(`${market.url}/outbox`), 'not allowed'],
])('image response %# is refused', async (answer, reason) => {
  await host.addFault({ when: [], answer })
  await expect(fetchImage(picture('a.png'), LIMITS)).rejects.toThrow(reason)
})

test('a redirect is followed, and the mock providers are allowed only while enabled', async () => {
  await host.addFault({ when: [], answer: redirectTo('/images/b.png') })
  expect(await fetchImage(picture('a.jpg'), LIMITS)).toMatchObject({ type: 'image/png', extension: 'png' })
  vi.stubEnv('DEMO_PROVIDERS', '')
  await expect(fetchImage(picture('a.jpg'), LIMITS)).rejects.toThrow('not allowed')
})

test('an image whose download stalls is given up', async () => {
  await host.addFault({ when: [], line: 'stalled' })
  await expect(fetchImage(picture('a.png'), { ...LIMITS, timeoutMs: 200 })).rejects.toThrow(
    'No image within 0.2 s',
  )
})
