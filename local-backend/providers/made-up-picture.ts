import { crc32 } from 'node:zlib'
import sharp from 'sharp'

/** A plain card in a colour of this address's own, as the JPEG or PNG that the address names. */
export async function answerWithPicture(path: string) {
  const format = path.endsWith('.png') ? 'png' : 'jpeg'
  const background = `hsl(${crc32(path) % 360}, 45%, 45%)`
  const picture = sharp({ create: { width: 150, height: 210, channels: 3, background } }).toFormat(format)
  return new Response(new Uint8Array(await picture.toBuffer()), {
    headers: { 'content-type': `image/${format}` },
  })
}
