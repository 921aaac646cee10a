import { createHash, randomBytes } from 'node:crypto'
import type { Query } from '../database/database.ts'

export type MailLink = 'signup' | 'recovery'

const hash = (token: string) => createHash('sha256').update(token).digest('base64url')

/**
 * Creates the token of a mail link. It is valid for an hour, or until a link of the same kind is used. A
 * newer mail doesn't invalidate it, because anybody can request a mail.
 */
export function issueMailToken(query: Query, userId: string, purpose: MailLink): Promise<string> {
  return issue(query, userId, purpose, null, '1 hour')
}

/** Uses up a mail link, and invalidates all others of the same kind for this account. */
export async function consumeMailToken(query: Query, token: string, purpose: MailLink) {
  const taken = await consumeToken(query, token, purpose)
  if (!taken) return undefined
  await query('delete from auth.one_time_tokens where user_id = $1 and purpose = $2', [
    taken.user_id,
    purpose,
  ])
  return taken
}

/**
 * Creates a code that the phone app exchanges for a session. The app also has to send the secret behind the
 * code challenge.
 */
export function issueSignInCode(query: Query, userId: string, codeChallenge: string): Promise<string> {
  return issue(query, userId, 'code', codeChallenge, '5 minutes')
}

async function issue(
  query: Query,
  userId: string,
  purpose: MailLink | 'code',
  codeChallenge: string | null,
  lifetime: string,
): Promise<string> {
  const token = randomBytes(32).toString('base64url')
  await query('delete from auth.one_time_tokens where expires_at < now()')
  await query(
    `insert into auth.one_time_tokens (token_hash, user_id, purpose, code_challenge, expires_at)
     values ($1, $2, $3, $4, now() + $5::interval)`,
    [hash(token), userId, purpose, codeChallenge, lifetime],
  )
  return token
}

/** Uses up a token. Returns `undefined` for one that is unknown, used or expired. */
export async function consumeToken(query: Query, token: string, purpose: MailLink | 'code') {
  const { rows } = await query<{ user_id: string; code_challenge: string | null }>(
    `delete from auth.one_time_tokens where token_hash = $1 and purpose = $2 and expires_at > now()
     returning user_id, code_challenge`,
    [hash(token), purpose],
  )
  return rows[0]
}
