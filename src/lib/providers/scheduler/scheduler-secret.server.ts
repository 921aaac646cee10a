import { createHash, timingSafeEqual } from 'node:crypto'

/** Whether a call comes from our scheduler. Without a configured secret nobody may start a job. */
export function isSchedulerCall({ headers }: Request): boolean {
  const secret = process.env.SYNC_HOOK_SECRET
  const given = headers.get('apikey') || headers.get('x-apikey')
  return Boolean(secret && given) && timingSafeEqual(digest(given!), digest(secret!))
}

// Digests are of one length, so the time that comparing takes tells nothing about the secret.
const digest = (text: string) => createHash('sha256').update(text).digest()
