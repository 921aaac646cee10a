import { expect, test } from 'vitest'
import { classifyImageHost, resolveCardImage } from './card-images'

test('our own copy of an image wins over the provider’s', () => {
  expect(resolveCardImage({ image_url: 'theirs', holvane_image_url: 'ours' })).toBe('ours')
  expect(resolveCardImage({ image_url: 'theirs', holvane_image_url: '' })).toBe('theirs')
  expect(resolveCardImage({ imageUrl: 12, image: 'plain' })).toBe('plain')
  expect(resolveCardImage(null)).toBeNull()
})

test.each([
  ['https://abc.SUPABASE.co/storage/v1/object/public/card-images/op01/OP01-001.jpg', 'supabase'],
  ['https://abc.supabase.co.example.com/a.jpg', 'other'],
  ['https://www.optcgapi.com/media/a.jpg', 'optcgapi'],
  ['https://en.onepiece-cardgame.com/images/a.png', 'bandai'],
  ['/images/a.png', 'other'],
  ['', 'missing'],
])('%s is hosted by %s', (url, host) => {
  expect(classifyImageHost(url)).toBe(host)
})
