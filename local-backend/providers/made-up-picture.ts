import { crc32 } from 'node:zlib'
import sharp from 'sharp'

/**
 * Returns a plain card as JPEG or PNG, depending on the path's extension. The colour also depends on the
 * path.
 */
export async function answerWithPicture(path: string) {
  const format = path.endsWith('.png') ? 'png' : 'jpeg'
  const background = `hsl(${crc32(path) % 360}, 45%, 45%)`
  const picture = sharp({ create: { width: 150, height: 210, channels: 3, background } }).toFormat(format)
  return new Response(new Uint8Array(await picture.toBuffer()), {
    headers: { 'content-type': `image/${format}` },
  })
}
