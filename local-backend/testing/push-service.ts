import { createECDH, createPublicKey, type ECDH, randomBytes, randomUUID, verify } from 'node:crypto'
import { once } from 'node:events'
import { createServer } from 'node:https'
import { createRequire } from 'node:module'
import type { AddressInfo } from 'node:net'
import { buffer } from 'node:stream/consumers'
import { getCACertificates, setDefaultCACertificates } from 'node:tls'
import { generate } from 'selfsigned'

const { decrypt } = createRequire(import.meta.url)('http_ece') as {
  decrypt: (body: Buffer, keys: { version: string; privateKey: ECDH; authSecret: string }) => Buffer
}

const MAX_BODY_BYTES = 4096

export interface Certificate {
  key: string
  cert: string
}

export interface Browser {
  subscription: { endpoint: string; p256dh: string; auth: string }
  /** The messages that came with a valid signature, decrypted. */
  received: { message: Record<string, unknown>; signedBy: string; timeToLive: number }[]
}

/** Returns a new certificate for this machine, and makes this process trust it besides the usual ones. */
export async function trustNewCertificate(): Promise<Certificate> {
  const altNames = [
    { type: 2 as const, value: 'localhost' },
    { type: 7 as const, ip: '127.0.0.1' },
  ]
  const { private: key, cert } = await generate([{ name: 'commonName', value: 'localhost' }], {
    keyType: 'ec',
    algorithm: 'sha256',
    extensions: [{ name: 'subjectAltName', altNames }],
  })
  setDefaultCACertificates([...getCACertificates(), cert])
  return { key, cert }
}

/** Starts a mock of a browser maker's push service, with the browsers behind it. */
export async function startPushService(certificate: Certificate) {
  const browsers = new Map<string, Browser & { keys: ECDH; status: number | 'no answer' }>()
  const server = createServer(certificate, async (request, response) => {
    const browser = browsers.get(origin + request.url)
    const body = await buffer(request)
    const signedBy = readSigner(request.headers.authorization ?? '', origin)
    if (!browser) return response.writeHead(404).end()
    if (!signedBy) return response.writeHead(401).end()
    if (body.length > MAX_BODY_BYTES) return response.writeHead(413).end()
    const { keys, subscription, status, received } = browser
    const text = decrypt(body, { version: 'aes128gcm', privateKey: keys, authSecret: subscription.auth })
    const timeToLive = Number(request.headers.ttl)
    received.push({ message: JSON.parse(text.toString()), signedBy, timeToLive })
    if (status !== 'no answer') response.writeHead(status).end()
  })
  await once(server.listen(0, '127.0.0.1'), 'listening')
  const origin = `https://127.0.0.1:${(server.address() as AddressInfo).port}`

  return {
    /** Adds a browser, for which the service responds with this status. */
    subscribe(status: number | 'no answer' = 201): Browser {
      const keys = createECDH('prime256v1')
      const subscription = {
        endpoint: `${origin}/${randomUUID()}`,
        p256dh: keys.generateKeys('base64url'),
        auth: randomBytes(16).toString('base64url'),
      }
      const browser = { subscription, keys, status, received: [] }
      browsers.set(subscription.endpoint, browser)
      return browser
    },
    close: () => server.close().closeAllConnections(),
  }
}

/** Returns the sender's public key, if its VAPID token is signed, meant for this service and not expired. */
function readSigner(authorization: string, origin: string): string | null {
  const match = authorization.match(/^vapid t=([\w-]+)\.([\w-]+)\.([\w-]+), k=([\w-]+)$/)
  if (!match) return null
  const [, header = '', claims = '', signature = '', publicKey = ''] = match
  const point = Buffer.from(publicKey, 'base64url')
  const [x, y] = [point.subarray(1, 33), point.subarray(33)].map((half) => half.toString('base64url'))
  const key = createPublicKey({ format: 'jwk', key: { kty: 'EC', crv: 'P-256', x, y } })
  const signed = Buffer.from(`${header}.${claims}`)
  const isSigned = verify(
    'sha256',
    signed,
    { key, dsaEncoding: 'ieee-p1363' },
    Buffer.from(signature, 'base64url'),
  )
  const { aud, exp } = JSON.parse(Buffer.from(claims, 'base64url').toString())
  return isSigned && aud === origin && exp * 1000 > Date.now() ? publicKey : null
}
