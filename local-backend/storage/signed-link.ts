import { signToken, verifyToken } from '../auth/jwt.ts'
import { StorageError } from './storage-error.ts'
import type { ObjectPath } from './stored-object.ts'

/** Returns a link to a private file. Its token has no role, so no other service accepts it as a sign-in. */
export function signLink({ bucket, name }: ObjectPath, expiresIn: unknown, secret: string): string {
  if (!Number.isSafeInteger(expiresIn) || Number(expiresIn) < 1)
    throw new StorageError(400, 'invalid_request', 'expiresIn must be a whole number of seconds')
  const now = Math.floor(Date.now() / 1000)
  const token = signToken({ url: `${bucket}/${name}`, iat: now, exp: now + Number(expiresIn) }, secret)
  return `/object/sign/${bucket}/${name}?token=${token}`
}

export function checkLink(request: Request, { bucket, name }: ObjectPath, secret: string) {
  const token = new URL(request.url).searchParams.get('token') ?? ''
  if (verifyToken(token, secret)?.url !== `${bucket}/${name}`)
    throw new StorageError(400, 'InvalidJWT', 'This link is invalid or has expired')
}
