import { get as getPlain, type IncomingMessage } from 'node:http'
import { get as getSecure } from 'node:https'
import { RequestFilteringHttpAgent, RequestFilteringHttpsAgent } from 'request-filtering-agent'

const MOST_REDIRECTS = 5
const MOCK_SETTINGS = ['DOZAD_BASE', 'BANDAI_BASE', 'POKEMON_DATA_BASE_URL', 'TCGDEX_BASE_URL']

/** The accepted image formats. Unlike SVG, none of them can contain scripts. */
const RASTER_TYPES = [
  { type: 'image/jpeg', extension: 'jpg', start: /^ffd8ff/ },
  { type: 'image/png', extension: 'png', start: /^89504e470d0a1a0a/ },
  { type: 'image/gif', extension: 'gif', start: /^474946383[79]61/ },
  { type: 'image/webp', extension: 'webp', start: /^52494646.{8}57454250/ },
  { type: 'image/avif', extension: 'avif', start: /^.{8}66747970617669(66|73)/ },
]

export type ImageLimits = { maxBytes: number; timeoutMs: number; tooLarge: (bytes: number) => string }

/**
 * Downloads a picture from a third party's URL. The result becomes public, so the URL must lead to a public
 * host, and the bytes must be those of a picture, whatever the response's headers say.
 */
export async function fetchImage(address: string, limits: ImageLimits) {
  const signal = AbortSignal.timeout(limits.timeoutMs)
  try {
    const bytes = await readBody(await followRedirects(new URL(address), signal), limits)
    const start = bytes.toString('hex', 0, 12)
    const kind = RASTER_TYPES.find((raster) => raster.start.test(start))
    if (!kind) throw new Error('Not a raster image')
    return { bytes, type: kind.type, extension: kind.extension }
  } catch (error) {
    throw signal.aborted ? new Error(`No image within ${limits.timeoutMs / 1000} s`) : error
  }
}

async function followRedirects(first: URL, signal: AbortSignal) {
  let url = first
  for (let redirects = 0; redirects <= MOST_REDIRECTS; redirects++) {
    const answer = await request(url, signal)
    const status = answer.statusCode ?? 0
    if (status >= 200 && status < 300) return answer
    answer.destroy()
    const { location } = answer.headers
    if (status >= 400 || !location) throw new Error(`HTTP ${status}`)
    url = new URL(location, url)
  }
  throw new Error('Too many redirects')
}

/** The agent checks the IP address while connecting, so a host name cannot lead into our own network. */
function request(url: URL, signal: AbortSignal): Promise<IncomingMessage> {
  if (!['http:', 'https:'].includes(url.protocol)) throw new Error('Not an http or https address')
  const [get, Agent] =
    url.protocol === 'https:'
      ? [getSecure, RequestFilteringHttpsAgent]
      : [getPlain, RequestFilteringHttpAgent]
  const agent = new Agent({ allowPrivateIPAddress: isOurOwn(url) })
  return new Promise((resolve, reject) => {
    get(url, { agent, signal, headers: { 'User-Agent': 'Holvane-ImageSync/1.0' } }, resolve).on(
      'error',
      reject,
    )
  })
}

function isOurOwn({ origin, pathname }: URL) {
  const isAt = (setting: string) => URL.parse(process.env[setting] ?? '')?.origin === origin
  if (isAt('SUPABASE_URL')) return pathname.startsWith('/storage/v1/object/public/')
  return process.env.DEMO_PROVIDERS === '1' && MOCK_SETTINGS.some(isAt)
}

async function readBody(answer: IncomingMessage, { maxBytes, tooLarge }: ImageLimits) {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of answer) {
    size += chunk.length
    if (size > maxBytes) throw new Error(tooLarge(Number(answer.headers['content-length']) || size))
    chunks.push(chunk)
  }
  if (size === 0) throw new Error('Empty body')
  return Buffer.concat(chunks)
}
