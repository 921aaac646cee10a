import { isSameSecret } from '@/lib/base/same-secret.server'

/** Whether a call comes from our scheduler. Without a configured secret nobody may start a job. */
export function isSchedulerCall({ headers }: Request): boolean {
  return isSameSecret(headers.get('apikey') || headers.get('x-apikey'), process.env.SYNC_HOOK_SECRET)
}
