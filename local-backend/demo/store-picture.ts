import { join } from 'node:path'
import sharp from 'sharp'
import type { Backend } from '../backend.ts'
import { upload } from '../storage/upload.ts'

/** Stores an SVG as a JPEG in the same way as an upload, and returns its public URL. */
export async function storeDemoPicture(
  backend: Backend,
  address: { bucket: string; name: string },
  drawing: string,
) {
  const request = new Request(backend.settings.url, {
    method: 'POST',
    headers: { 'content-type': 'image/jpeg', 'cache-control': 'max-age=31536000' },
    body: new Uint8Array(await drawJpeg(drawing)),
  })
  const caller = { role: 'service_role', claims: { role: 'service_role' } } as const
  await upload(request, address, caller, backend, true)
  return `${backend.settings.url}/storage/v1/object/public/${address.bucket}/${address.name}`
}

export async function drawJpeg(drawing: string): Promise<Buffer> {
  font ??= loadFont()
  await font
  return sharp(Buffer.from(drawing)).jpeg({ quality: 82 }).toBuffer()
}

let font: Promise<unknown> | undefined

/**
 * Loads a font, since a slim container has none. Once sharp has rendered text with a font file, SVGs fall
 * back to it as well. The file is the site's Inter, unpacked: sharp can't read WOFF2.
 */
const loadFont = () =>
  sharp({ text: { text: 'A', fontfile: join(import.meta.dirname, 'inter.ttf') } })
    .png()
    .toBuffer()
