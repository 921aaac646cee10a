/*
 * Runs `compressImage` without a real browser: a stubbed bitmap and canvas decide the picture's
 * dimensions and the encoded size, so each test can steer which branch is taken. Results are
 * judged by name, type and size, and for PNG and GIF also byte by byte against hand-built files. A
 * stub must be in place before a photo is compressed, except for GIFs, which are returned before
 * anything is drawn.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { compressImage } from './compress-image'

const KB = 1024

function photo(name: string, type: string, size: number) {
  return new File([new Uint8Array(size)], name, { type })
}

/**
 * Stubs a browser that opens every file at this size and encodes it to `encodedSize` bytes, but not as AVIF.
 */
function stubBrowser(width: number, height: number, encodedSize: number) {
  // One object serves every `createElement` call, so a test can read the dimensions that were set
  // on it while drawing.
  const canvas = {
    width: 0,
    height: 0,
    getContext: () => ({ drawImage: () => {} }),
    // An AVIF request is answered with a PNG, as `toBlob` does for a type it can't encode.
    toBlob: (done: (blob: Blob) => void, type: string) =>
      done(new Blob([new Uint8Array(encodedSize)], { type: type === 'image/avif' ? 'image/png' : type })),
  }
  vi.stubGlobal('createImageBitmap', async () => ({ width, height, close: () => {} }))
  vi.stubGlobal('document', { createElement: () => canvas })
  return canvas
}

afterEach(() => vi.unstubAllGlobals())

// The longest side sets the scale: 2200 / 4000 = 0.55, so 3000 becomes 1650. For 1000 × 800 the
// factor would be 2.2, which is capped at 1. Only the last extension is replaced.
test.each<[string, number, number, Parameters<typeof compressImage>[1], string, number, number]>([
  ['photo.final.png', 4000, 3000, {}, 'photo.final.jpg', 2200, 1650],
  ['photo', 1000, 1000, { maxDim: 800 }, 'photo.jpg', 800, 800],
  ['small.png', 1000, 800, { mimeType: 'image/webp' }, 'small.webp', 1000, 800],
])('%s of %i × %i is shrunk, never enlarged', async (name, width, height, options, newName, ...newSize) => {
  const canvas = stubBrowser(width, height, 10)
  // Exactly 150 KB already counts as large, so the first, smaller encoding is returned.
  const result = await compressImage(photo(name, 'image/png', 150 * KB), options)
  expect(result).toMatchObject({ name: newName, size: 10, type: options?.mimeType ?? 'image/jpeg' })
  expect([canvas.width, canvas.height]).toEqual(newSize)
})

// One byte below the limit keeps the PNG type. At 200 KB, an equally large result isn't smaller,
// so the photo is encoded again as PNG. The AVIF comes back as a PNG, whose type doesn't match, so
// the JPEG is used.
test.each([
  ['a small one', photo('a.png', 'image/png', 150 * KB - 1), 10, 'a.png'],
  ['one that would grow', photo('a.png', 'image/png', 200 * KB), 200 * KB, 'a.png'],
  ['a type that the browser only reads', photo('a.avif', 'image/avif', 9), 10, 'a.jpg'],
])('no photo is uploaded with its original bytes: %s', async (_what, file, encodedSize, name) => {
  stubBrowser(1000, 800, encodedSize)
  expect(await compressImage(file)).toMatchObject({ name, size: encodedSize })
})

test('a photo that cannot be opened is rejected by name, and other files are left unchanged', async () => {
  vi.stubGlobal('createImageBitmap', () =>
    Promise.reject(new Error('The source image could not be decoded.')),
  )
  await expect(compressImage(photo('a.png', 'image/png', 9))).rejects.toThrow('"a.png" can\'t be opened')
  // Opening still fails here, so these files must be returned before any decoding. `toBe` demands
  // the same object, not an equal copy.
  for (const file of [photo('a.svg', 'image/svg+xml', 900 * KB), photo('a.pdf', 'application/pdf', 9)])
    expect(await compressImage(file)).toBe(file)
})

test('a PNG that would grow keeps its picture, but loses its metadata', async () => {
  // A chunk is a four-byte length, a type, the data and a four-byte checksum. The length fits in
  // its last byte only for data under 256 bytes, and the checksum is made up, since `stripPng`
  // doesn't verify it.
  const chunk = (type: string, ...data: number[]) => [
    0,
    0,
    0,
    data.length,
    ...Buffer.from(type),
    ...data,
    1,
    2,
    3,
    4,
  ]
  const [start, end] = [
    [137, 80, 78, 71, 13, 10, 26, 10, ...chunk('IHDR', 5)],
    [...chunk('IDAT', 6, 7), ...chunk('IEND')],
  ]
  // The 8 after `IEND` must disappear too.
  const bytes = Uint8Array.from([...start, ...chunk('eXIf', 14, 6), ...chunk('tEXt', 9), ...end, 8])
  const file = new File([bytes], 'card.png', { type: 'image/png' })
  // 9 MB exceeds the tiny file, which leads to `stripPng`.
  stubBrowser(1000, 800, 9 * KB * KB)
  const result = await compressImage(file, { mimeType: 'image/png' })
  expect([...new Uint8Array(await result.arrayBuffer())]).toEqual([...start, ...end])
  expect(result).toMatchObject({ name: 'card.png', type: 'image/png' })
})

test('a GIF keeps its frames and its loop, but loses its metadata', async () => {
  const text = (value: string) => [...Buffer.from(value)]
  const extension = (label: number, ...blocks: number[][]) => [
    0x21,
    label,
    ...blocks.flatMap((block) => [block.length, ...block]),
    0,
  ]
  // The flag byte 0x80 announces a colour table of 3 × 2 = 6 bytes, the six nines.
  const start = [...text('GIF89a'), 1, 0, 1, 0, 0x80, 0, 0, ...Array(6).fill(9)]
  const loop = extension(0xff, text('NETSCAPE2.0'), [1, 0, 0])
  const frame = [...extension(0xf9, [0, 5, 0, 0]), 0x2c, 0, 0, 0, 0, 1, 0, 1, 0, 0, 2, 2, 0x44, 1, 0]
  // The second block has the same label as the loop, so only its name tells them apart.
  const place = [...extension(0xfe, text('14.6 N')), ...extension(0xff, text('XMP DataXMP'), text('121 E'))]
  const file = new File(
    [Uint8Array.from([...start, ...place, ...loop, ...frame, ...place, ...frame, 0x3b, 7])],
    'a.gif',
    {
      type: 'image/gif',
    },
  )
  const bytes = new Uint8Array(await (await compressImage(file)).arrayBuffer())
  expect([...bytes]).toEqual([...start, ...loop, ...frame, ...frame, 0x3b])
})
