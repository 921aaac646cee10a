import { open } from 'node:fs/promises'
import { Readable } from 'node:stream'
import { isRasterImage } from './image-type.ts'
import { objectNotFound } from './storage-error.ts'

export interface SentFile {
  path: string
  type: string
  /** The ETag, which changes with the content. */
  tag: string
  cacheControl: string
  /** The request header on which the response depends, besides the URL. */
  vary?: string
}

/** Returns a file, a range of it, or "not modified". The headers keep scripts in the file from running. */
export async function sendFile(request: Request, file: SentFile): Promise<Response> {
  const etag = `"${file.tag}"`
  const headers = new Headers({
    etag,
    'accept-ranges': 'bytes',
    'cache-control': file.cacheControl,
    // `style-src` allows the browser's own styles on the page that it creates for a single picture.
    'content-security-policy': "default-src 'none'; style-src 'unsafe-inline'; sandbox",
    'content-type': file.type,
    'x-content-type-options': 'nosniff',
  })
  if (file.vary) headers.set('vary', file.vary)
  if (!isRasterImage(file.type)) headers.set('content-disposition', 'attachment')

  if (request.headers.get('if-none-match')?.includes(etag))
    return new Response(null, { status: 304, headers })

  const handle = await open(file.path).catch((error: NodeJS.ErrnoException) => {
    throw error.code === 'ENOENT' ? objectNotFound() : error
  })
  const { size } = await handle.stat()
  const range = readRange(request, etag, size)
  if (range === 'outside') {
    await handle.close()
    headers.set('content-range', `bytes */${size}`)
    return new Response(null, { status: 416, headers })
  }
  const { start, end } = range ?? { start: 0, end: size - 1 }
  if (range) headers.set('content-range', `bytes ${start}-${end}/${size}`)
  headers.set('content-length', String(end - start + 1))
  const status = range ? 206 : 200
  if (request.method === 'HEAD' || size === 0) {
    await handle.close()
    return new Response(null, { status, headers })
  }
  const stream = Readable.toWeb(handle.createReadStream({ start, end })) as ReadableStream<Uint8Array>
  return new Response(stream, { status, headers })
}

/** Reads a single range. For several ranges, the response is the whole file, as HTTP allows. */
function readRange(
  request: Request,
  etag: string,
  size: number,
): { start: number; end: number } | 'outside' | undefined {
  const [, from, to] = request.headers.get('range')?.match(/^bytes=(\d*)-(\d*)$/) ?? []
  if ((!from && !to) || (request.headers.get('if-range') ?? etag) !== etag) return undefined
  const start = from ? Number(from) : Math.max(0, size - Number(to))
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1
  return start > end ? 'outside' : { start, end }
}
