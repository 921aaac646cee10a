import type { Query } from '../database/database.ts'
import { Refusal } from '../http/responses.ts'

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
 * Adds an account. One that nobody has confirmed yet gives way: it holds nothing, and whoever signed up
 * first with a stranger's address must not keep a password to it.
 */
export async function createUser(query: Query, user: NewUser): Promise<User> {
  await query('delete from auth.users where lower(email) = lower($1) and email_confirmed_at is null', [
    user.email,
  ])
  try {
    const { rows } = await query<User>(
      `insert into auth.users
         (email, encrypted_password, email_confirmed_at, raw_app_meta_data, raw_user_meta_data)
       values (lower($1), $2, case when $3 then now() end, $4, $5) returning *`,
      [
        user.email,
        user.passwordHash ?? null,
        user.isConfirmed,
        { provider: user.provider, providers: [user.provider] },
        user.metadata,
      ],
    )
    return rows[0]!
  } catch (error) {
    const { constraint, message } = error as { constraint?: string; message: string }
    if (constraint === 'users_email_key') {
      throw new Refusal(422, { code: 'user_already_exists', message: 'User already registered' })
    }
    // The profile is made by a trigger: its refusals arrive here too, and the hosted service hides them.
    console.error('[auth] A new account was refused by the database:', message)
    throw new Refusal(500, { code: 'unexpected_failure', message: 'Database error saving new user' })
  }
}

/** The account as its owner sees it, in the shape that the client library keeps. */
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
