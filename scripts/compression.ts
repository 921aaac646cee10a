import { globSync } from 'node:fs'
import { readFile, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { pipeline, Readable } from 'node:stream'
import type { ReadableStream as NodeStream } from 'node:stream/web'
import { promisify } from 'node:util'
import { brotliCompress, constants, createBrotliCompress, createGzip, gzip } from 'node:zlib'

const TEXT_TYPES = /^(text\/(html|plain|xml|csv)|application\/(json|xml))/

// Pages are streamed: each piece is flushed, so that the head is sent while the rest is still being rendered.
const COMPRESSORS = {
  br: () =>
    createBrotliCompress({
      flush: constants.BROTLI_OPERATION_FLUSH,
      params: { [constants.BROTLI_PARAM_QUALITY]: 4 },
    }),
  gzip: () => createGzip({ flush: constants.Z_SYNC_FLUSH }),
}

/**
 * Writes `.br` and `.gz` files beside each script and stylesheet. Compressing this strongly would take too
 * long during a request.
 */
export async function compressBuiltFiles(folder: string) {
  const names = globSync('*.{js,css}', { cwd: folder })
  await Promise.all(
    names.map(async (name) => {
      const file = join(folder, name)
      const content = await readFile(file)
      await writeFile(`${file}.br`, await promisify(brotliCompress)(content))
      await writeFile(`${file}.gz`, await promisify(gzip)(content, { level: 9 }))
    }),
  )
}

/** Compresses a page or another text response, if the client accepts that. */
export function compressResponse(request: Request, answer: Response): Response {
  const isText = TEXT_TYPES.test(answer.headers.get('content-type') ?? '')
  if (!answer.body || !isText || answer.headers.has('content-encoding')) return answer

  const headers = new Headers(answer.headers)
  headers.append('vary', 'accept-encoding')
  const encoding = chooseEncoding(request.headers.get('accept-encoding') ?? '')
  if (!encoding) return new Response(answer.body, { status: answer.status, headers })

  headers.set('content-encoding', encoding)
  headers.delete('content-length')
  const compressor = COMPRESSORS[encoding]()
  // If either stream fails, both end. The server notices this in the stream that it reads, so the callback
  // has nothing to do.
  pipeline(Readable.fromWeb(answer.body as NodeStream), compressor, () => {})
  return new Response(Readable.toWeb(compressor) as ReadableStream, { status: answer.status, headers })
}

function chooseEncoding(acceptEncoding: string) {
  const accepted = acceptEncoding
    .split(',')
    .filter((entry) => !/;\s*q=0(\.0*)?\s*$/.test(entry))
    .map((entry) => entry.split(';')[0]?.trim())
  return (['br', 'gzip'] as const).find((encoding) => accepted.includes(encoding))
}
