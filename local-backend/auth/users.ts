import type { Query } from '../database/database.ts'
import { HttpError } from '../http/responses.ts'

export interface User {
  id: string
  email: string
  encrypted_password: string | null
  email_confirmed_at: Date | null
  last_sign_in_at: Date | null
  raw_app_meta_data: Record<string, unknown>
  raw_user_meta_data: Record<string, unknown>
  created_at: Date
  updated_at: Date
}

export interface NewUser {
  email: string
  passwordHash?: string
  isConfirmed: boolean
  provider: 'email' | 'google'
  metadata: Record<string, unknown>
}

export async function findUserByEmail(query: Query, email: string): Promise<User | undefined> {
  const { rows } = await query<User>('select * from auth.users where lower(email) = lower($1)', [email])
  return rows[0]
}

/**
 * Adds an account, or replaces an unconfirmed one with the same email, which has no data yet. Until the email
 * is confirmed, nobody knows which sign-up came from its owner. So if two sign-ups have different passwords,
 * the account is left without one.
 */
export async function createUser(query: Query, user: NewUser): Promise<User> {
  if (user.isConfirmed) {
    await query('delete from auth.users where lower(email) = lower($1) and email_confirmed_at is null', [
      user.email,
    ])
  }
  const { rows } = await query<User>(
    `insert into auth.users
       (email, encrypted_password, email_confirmed_at, raw_app_meta_data, raw_user_meta_data)
     values (lower($1), $2, case when $3 then now() end, $4, $5)
     on conflict (lower(email)) do update set
       encrypted_password =
         case when users.encrypted_password = excluded.encrypted_password then users.encrypted_password end,
       -- Makes the response look like that for a new account.
       raw_user_meta_data = excluded.raw_user_meta_data, created_at = now(), updated_at = now()
     where users.email_confirmed_at is null
     returning *`,
    [
      user.email,
      user.passwordHash ?? null,
      user.isConfirmed,
      { provider: user.provider, providers: [user.provider] },
      user.metadata,
    ],
  ).catch((error: Error) => {
    // A trigger creates the profile, so its errors arrive here, too. As in Supabase, clients don't see them.
    console.error('[auth] A new account was refused by the database:', error.message)
    throw new HttpError(500, { code: 'unexpected_failure', message: 'Database error saving new user' })
  })
  if (rows[0]) return rows[0]
  throw new HttpError(422, { code: 'user_already_exists', message: 'User already registered' })
}

/** Returns the data of an account that its owner may see, in the client library's format. */
export function describeUser(user: User) {
  return {
    id: user.id,
    aud: 'authenticated',
    role: 'authenticated',
    email: user.email,
    email_confirmed_at: user.email_confirmed_at,
    confirmed_at: user.email_confirmed_at,
    phone: '',
    last_sign_in_at: user.last_sign_in_at,
    app_metadata: user.raw_app_meta_data,
    user_metadata: user.raw_user_meta_data,
    created_at: user.created_at,
    updated_at: user.updated_at,
    is_anonymous: false,
  }
}
