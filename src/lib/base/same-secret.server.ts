import { createHash, timingSafeEqual } from 'node:crypto'

/** Whether a caller has sent the right secret. Always false while none is configured. */
export function isSameSecret(given: string | null | undefined, secret: string | null | undefined): boolean {
  if (!given || !secret) return false
  return timingSafeEqual(digest(given), digest(secret))
}

// Digests have the same length, so the time that comparing takes reveals nothing about the secret.
const digest = (text: string) => createHash('sha256').update(text).digest()
