import type { Backend } from '../backend.ts'
import type { Query } from '../database/database.ts'
import { readBearer } from '../http/caller.ts'
import { HttpError } from '../http/responses.ts'
import type { Settings } from '../settings.ts'
import { signToken, verifyToken } from './jwt.ts'
import { describeUser, type User } from './users.ts'

const ACCESS_TOKEN_LIFETIME = 3600

/** Creates a session for one more device of the user. */
export async function openSession(query: Query, userId: string, settings: Settings) {
  const { rows: users } = await query<User>(
    'update auth.users set last_sign_in_at = now() where id = $1 returning *',
    [userId],
  )
  const { rows } = await query<{ id: string }>(
    'insert into auth.sessions (user_id) values ($1) returning id',
    [userId],
  )
  return describeSession(users[0]!, rows[0]!.id, 0, settings)
}

/**
 * Exchanges a refresh token for new tokens. As on Supabase, the previous refresh token works, too: two tabs
 * may refresh concurrently, and after a lost response, the browser only has the previous one. An even older
 * one may have been stolen. The owner can't be told from the thief, so the session ends for both.
 */
export async function refreshSession(refreshToken: string, { database, settings }: Backend) {
  const { refreshes: sessionId, number } = verifyToken(refreshToken, settings.jwtSecret) ?? {}
  const result = await database.asOwner(async (query) => {
    const { rows } = await query<User & { refresh_number: number }>(
      `select u.*, s.refresh_number from auth.sessions s join auth.users u on u.id = s.user_id
       where s.id = $1 for update of s`,
      [sessionId ?? null],
    )
    const session = rows[0]
    if (!session) return 'unknown'
    const current = session.refresh_number
    if (number === current) {
      await query('update auth.sessions set refresh_number = refresh_number + 1 where id = $1', [sessionId])
      return describeSession(session, String(sessionId), current + 1, settings)
    }
    if (number === current - 1) return describeSession(session, String(sessionId), current, settings)
    await query('delete from auth.sessions where id = $1', [sessionId])
    return 'reused'
  })

  // Throws only here: inside the transaction, an error would roll back the deletion of the session.
  if (result === 'unknown') {
    throw new HttpError(400, {
      code: 'refresh_token_not_found',
      message: 'Invalid Refresh Token: Refresh Token Not Found',
    })
  }
  if (result === 'reused') {
    throw new HttpError(400, {
      code: 'refresh_token_already_used',
      message: 'Invalid Refresh Token: Already Used',
    })
  }
  return result
}

/** Returns the user and the session of a request's access token. Throws if either no longer exists. */
export async function requireSession(request: Request, { database, settings }: Backend) {
  const token = readBearer(request)
  if (!token) {
    throw new HttpError(401, { code: 'no_authorization', message: 'This endpoint requires a Bearer token' })
  }
  const claims = verifyToken(token, settings.jwtSecret)
  if (!claims?.sub || claims.role !== 'authenticated') {
    throw new HttpError(403, { code: 'bad_jwt', message: 'invalid JWT: unable to parse or verify signature' })
  }
  const sessionId = claims.session_id ?? null
  const { rows } = await database.asOwner((query) =>
    query<User & { has_session: boolean }>(
      `select u.*, $2::uuid is null or exists (
         select 1 from auth.sessions s where s.id = $2 and s.user_id = u.id) as has_session
       from auth.users u where u.id = $1`,
      [claims.sub, sessionId],
    ),
  )
  if (!rows[0]) {
    throw new HttpError(403, { code: 'user_not_found', message: 'User from sub claim in JWT does not exist' })
  }
  if (!rows[0].has_session) {
    throw new HttpError(403, {
      code: 'session_not_found',
      message: 'Session from session_id claim in JWT does not exist',
    })
  }
  return { user: rows[0] as User, sessionId }
}

function describeSession(user: User, sessionId: string, refreshNumber: number, settings: Settings) {
  const now = Math.floor(Date.now() / 1000)
  const expiresAt = now + ACCESS_TOKEN_LIFETIME
  const claims = {
    iss: `${settings.url}/auth/v1`,
    aud: 'authenticated',
    sub: user.id,
    role: 'authenticated',
    email: user.email,
    aal: 'aal1',
    session_id: sessionId,
    iat: now,
    exp: expiresAt,
  }
  return {
    access_token: signToken(claims, settings.jwtSecret),
    token_type: 'bearer',
    expires_in: ACCESS_TOKEN_LIFETIME,
    expires_at: expiresAt,
    // The refresh token is signed, but never stored, so it can't be read from the database. It contains no
    // role, so it gives access to nothing else.
    refresh_token: signToken({ refreshes: sessionId, number: refreshNumber }, settings.jwtSecret),
    user: describeUser(user),
  }
}

export type Session = ReturnType<typeof describeSession>

/** Returns the part of a session that belongs in a URL's fragment. */
export function sessionInFragment({ user: _, ...tokens }: Session, type?: string) {
  return { ...tokens, ...(type && { type }) }
}
