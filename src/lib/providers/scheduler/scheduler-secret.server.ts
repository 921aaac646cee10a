import { isSameSecret } from '@/lib/base/same-secret.server'

/**
 * Returns whether a request comes from our scheduler. Without a configured secret, every request is rejected.
 */
export function isSchedulerCall({ headers }: Request): boolean {
  return isSameSecret(headers.get('apikey') || headers.get('x-apikey'), process.env.SYNC_HOOK_SECRET)
}
