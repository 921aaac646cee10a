import { randomBytes, type ScryptOptions, scrypt, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import { HttpError } from '../http/responses.ts'
import { makeTaskQueue } from '../task-queue.ts'

const MIN_LENGTH = 8
// As in Supabase, which refuses longer passwords because its hash function would truncate them.
const MAX_LENGTH = 72

const COST = { N: 16384, r: 8, p: 5 }
const derive = promisify<string, Buffer, number, ScryptOptions, Buffer>(scrypt)
/**
 * Limits concurrent hashing. Files are read on the same threads, and a flood of sign-ups must not hold up
 * every page that shows a photo.
 */
export const inHashingTurn = makeTaskQueue({ atOnce: 3, each: 2 })

/** Replaces a missing hash, so that checking a password takes the same time with and without an account. */
const NOBODY = format(randomBytes(16), randomBytes(32))

export function requireUsablePassword(password: string) {
  if (password.length < MIN_LENGTH) {
    throw new HttpError(422, {
      code: 'weak_password',
      message: `Password should be at least ${MIN_LENGTH} characters.`,
    })
  }
  if (Buffer.byteLength(password) > MAX_LENGTH) {
    throw new HttpError(400, {
      code: 'validation_failed',
      message: `Password cannot be longer than ${MAX_LENGTH} characters`,
    })
  }
}

/** Returns a salted hash with its cost parameters, so that raising them leaves old passwords valid. */
export async function hashPassword(password: string, salt = randomBytes(16)): Promise<string> {
  return format(salt, await derive(password, salt, 32, COST))
}

/** Whether the password matches. This takes the same time if the account has no password or doesn't exist. */
export async function verifyPassword(password: string, stored: string | null | undefined): Promise<boolean> {
  const [, N, r, p, salt, key] = (stored ?? NOBODY).split('$')
  const expected = Buffer.from(key!, 'base64url')
  const options = { N: Number(N), r: Number(r), p: Number(p) }
  const given = await derive(password, Buffer.from(salt!, 'base64url'), expected.length, options)
  return timingSafeEqual(given, expected)
}

function format(salt: Buffer, key: Buffer): string {
  const { N, r, p } = COST
  return ['scrypt', N, r, p, salt.toString('base64url'), key.toString('base64url')].join('$')
}
