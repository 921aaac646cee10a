import { createHash, randomBytes } from 'node:crypto'
import type { Query } from '../database/database.ts'

export type MailLink = 'signup' | 'recovery'

const hash = (token: string) => createHash('sha256').update(token).digest('base64url')

/** The token of a mail link: good for an hour, and only until the next mail of its kind. */
export async function issueMailToken(query: Query, userId: string, purpose: MailLink): Promise<string> {
  await query('delete from auth.one_time_tokens where user_id = $1 and purpose = $2', [userId, purpose])
  return issue(query, userId, purpose, null, '1 hour')
}

/** A code that a phone app turns into a session, together with the secret behind its challenge. */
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

/** Uses a token up. Nothing comes back for one that is unknown, used or expired. */
export async function takeToken(query: Query, token: string, purpose: MailLink | 'code') {
  const { rows } = await query<{ user_id: string; code_challenge: string | null }>(
    `delete from auth.one_time_tokens where token_hash = $1 and purpose = $2 and expires_at > now()
     returning user_id, code_challenge`,
    [hash(token), purpose],
  )
  return rows[0]
}
