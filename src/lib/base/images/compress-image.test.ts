import { afterEach, expect, test, vi } from 'vitest'
import { compressImage } from './compress-image'

const KB = 1024

function photo(name: string, type: string, size: number) {
  return new File([new Uint8Array(size)], name, { type })
}

/** A browser that decodes every file to this size and encodes it to so many bytes. */
function stubBrowser(width: number, height: number, encodedSize: number, encodedType?: string) {
  const canvas = {
    width: 0,
    height: 0,
    getContext: () => ({ drawImage: () => {} }),
    toBlob: (done: (blob: Blob) => void, type: string) =>
      done(new Blob([new Uint8Array(encodedSize)], { type: encodedType ?? type })),
  }
  vi.stubGlobal('createImageBitmap', async () => ({ width, height, close: () => {} }))
  vi.stubGlobal('document', { createElement: () => canvas })
  return canvas
}

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['a small photo', photo('a.jpg', 'image/jpeg', 150 * KB - 1)],
  ['an animation', photo('a.gif', 'image/gif', 900 * KB)],
  ['a drawing', photo('a.svg', 'image/svg+xml', 900 * KB)],
  ['a document', photo('a.pdf', 'application/pdf', 900 * KB)],
])('%s is left alone', async (_what, file) => {
  stubBrowser(4000, 3000, 10)
  expect(await compressImage(file)).toBe(file)
})

test.each<[string, number, number, Parameters<typeof compressImage>[1], string, number, number]>([
  ['photo.final.png', 4000, 3000, {}, 'photo.final.jpg', 2200, 1650],
  ['photo', 1000, 1000, { maxDim: 800 }, 'photo.jpg', 800, 800],
  ['small.png', 1000, 800, { mimeType: 'image/webp' }, 'small.webp', 1000, 800],
])('%s of %i × %i is shrunk, never enlarged', async (name, width, height, options, newName, ...newSize) => {
  const canvas = stubBrowser(width, height, 10)
  const result = await compressImage(photo(name, 'image/png', 150 * KB), options)
  expect(result).toMatchObject({ name: newName, size: 10, type: options?.mimeType ?? 'image/jpeg' })
  expect([canvas.width, canvas.height]).toEqual(newSize)
})

test('the file itself comes back when nothing is won or something fails', async () => {
  const file = photo('a.png', 'image/png', 200 * KB)
  stubBrowser(1000, 800, 200 * KB)
  expect(await compressImage(file)).toBe(file)
  stubBrowser(1000, 800, 10, 'image/png')
  expect(await compressImage(file, { mimeType: 'image/webp' })).toBe(file)
  vi.stubGlobal('createImageBitmap', () => Promise.reject(new Error('not an image')))
  expect(await compressImage(file)).toBe(file)
})
