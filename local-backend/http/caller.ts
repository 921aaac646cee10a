import { verifyToken } from '../auth/jwt.ts'
import type { Caller, Role } from '../database/database.ts'
import type { LimitKey } from '../task-queue.ts'
import { clientAddressOf, isLoopback } from './loopback.ts'
import { HttpError } from './responses.ts'

const ROLES: readonly string[] = ['anon', 'authenticated', 'service_role'] satisfies Role[]

export function readBearer(request: Request): string | undefined {
  return request.headers.get('authorization')?.match(/^Bearer (.+)$/i)?.[1]
}

/** Returns who sent a request, by its bearer token, or by the API key if it has none. */
export function identifyCaller(request: Request, jwtSecret: string): Caller {
  const token = readBearer(request) ?? request.headers.get('apikey')
  if (!token)
    throw new HttpError(401, { message: 'No API key found in request', hint: 'Send the apikey header.' })
  return { ...callerOf(token, jwtSecret), address: clientAddressOf(request) }
}

/**
 * Returns the key for a caller's limits: a member's account, which covers all their devices, or a visitor's
 * IP address. The service role has no key, and so no limit per caller.
 */
export function limitKey({ role, claims, address }: Caller): LimitKey {
  return role === 'service_role' ? undefined : (claims.sub ?? address)
}

/**
 * Returns the IP address that a caller shares with others. Jobs and the app beside this backend have none,
 * since they act for everybody.
 */
export function sharedAddressOf({ role, address = 'localhost' }: Caller): string | undefined {
  return role === 'service_role' || isLoopback(address) ? undefined : address
}

export function callerOf(token: string, jwtSecret: string): Caller {
  const claims = verifyToken(token, jwtSecret)
  if (!claims) throw new HttpError(401, { message: 'JWT expired or invalid', code: 'PGRST301' })
  const role = String(claims.role)
  if (!ROLES.includes(role))
    throw new HttpError(401, { message: 'JWT names no known role', code: 'PGRST301' })
  return { role: role as Role, claims }
}
