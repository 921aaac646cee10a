import { createHmac, timingSafeEqual } from 'node:crypto'

export interface Claims {
  role?: string
  sub?: string
  exp?: number
  [claim: string]: unknown
}

const HEADER = encode({ alg: 'HS256', typ: 'JWT' })

export function signToken(claims: Claims, secret: string): string {
  const body = `${HEADER}.${encode(claims)}`
  return `${body}.${createHmac('sha256', secret).update(body).digest('base64url')}`
}

/** Returns the token's claims, or null if it has expired or wasn't signed with this secret. */
export function verifyToken(token: string, secret: string, now = Date.now()): Claims | null {
  const [header, payload, signature, ...rest] = token.split('.')
  if (!header || !payload || !signature || rest.length > 0) return null
  const expected = createHmac('sha256', secret).update(`${header}.${payload}`).digest()
  const given = Buffer.from(signature, 'base64url')
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return null
  try {
    // `alg` needs no check: the signature covers the header, so this is the one that `signToken` writes.
    const claims = JSON.parse(Buffer.from(payload, 'base64url').toString()) as Claims
    return typeof claims.exp === 'number' && claims.exp * 1000 <= now ? null : claims
  } catch {
    return null
  }
}

function encode(value: unknown): string {
  return Buffer.from(JSON.stringify(value)).toString('base64url')
}
