import { createHash, timingSafeEqual } from 'node:crypto'

/** Whether a caller knows a secret. While none is configured, nobody does. */
export function isSameSecret(given: string | null | undefined, secret: string | null | undefined): boolean {
  if (!given || !secret) return false
  return timingSafeEqual(digest(given), digest(secret))
}

// Digests are of one length, so the time that comparing takes tells nothing about the secret.
const digest = (text: string) => createHash('sha256').update(text).digest()
