import { request } from 'node:https'
import { RequestFilteringHttpsAgent } from 'request-filtering-agent'
import type { RequestDetails } from 'web-push'
import { messageOf } from '@/lib/base/message-of'
import { type PushPayload, shortenToFit } from './push-payload'

export type BrowserSubscription = { endpoint: string; p256dh: string; auth: string }
export type PushResult =
  { ok: true; statusCode: number } | { ok: false; statusCode?: number; gone: boolean; error: string }

const TIME_TO_LIVE_SECONDS = 86_400
/**
 * Timeout of a push (ms). It is short because the hosted database sends its next batch of notifications only
 * when all pushes of the previous batch have ended.
 */
const TIME_LIMIT = 3000
/** Push services accept 4096 bytes, and the encryption needs 103 of them. */
const MAX_MESSAGE_BYTES = 3993

let sender: typeof import('web-push') | undefined

/** Loads the library and sets the server's keys, once. After a failure the next call retries. */
export async function configureWebPush() {
  if (sender) return sender
  const subject = requireSetting('VAPID_SUBJECT')
  const keys = [requireSetting('VAPID_PUBLIC_KEY'), requireSetting('VAPID_PRIVATE_KEY')] as const
  const library = await import('web-push')
  library.setVapidDetails(subject, ...keys)
  sender = library
  return library
}

/** Sends a message to one browser. Never throws; `gone` means that the subscription has ended for good. */
export async function sendPushTo(
  { endpoint, p256dh, auth }: BrowserSubscription,
  message: PushPayload,
  timeLimit = TIME_LIMIT,
): Promise<PushResult> {
  try {
    const { generateRequestDetails } = await configureWebPush()
    const text = JSON.stringify(shortenToFit(message, MAX_MESSAGE_BYTES))
    const details = generateRequestDetails({ endpoint, keys: { p256dh, auth } }, text, {
      TTL: TIME_TO_LIVE_SECONDS,
      // Otherwise a sleeping phone may get it minutes later.
      urgency: 'high',
    })
    const statusCode = await post(details, timeLimit)
    if (statusCode >= 200 && statusCode < 300) return { ok: true, statusCode }
    const gone = statusCode === 404 || statusCode === 410
    return { ok: false, statusCode, gone, error: 'Received unexpected response code' }
  } catch (error) {
    return { ok: false, gone: false, error: messageOf(error) }
  }
}

/**
 * Sends a push request and returns the response's status. Members can save any endpoint, so requests to our
 * own network are blocked, even if a public host name resolves to it. The response's body is not read,
 * because it could be endless and the library's own request would buffer it.
 */
function post({ endpoint, method, headers, body }: RequestDetails, timeLimit: number): Promise<number> {
  const allowIPAddressList = (process.env.PUSH_ALLOWED_ADDRESSES ?? '').split(',').filter(Boolean)
  const agent = new RequestFilteringHttpsAgent({ allowIPAddressList })
  return new Promise((resolve, reject) => {
    request(endpoint, { method, headers, agent, signal: AbortSignal.timeout(timeLimit) }, (answer) => {
      resolve(answer.statusCode ?? 0)
      answer.destroy()
    })
      .on('error', reject)
      .on('close', () => reject(new Error('The push service gave no answer')))
      .end(body)
  })
}

function requireSetting(name: string): string {
  const value = process.env[name]
  if (!value) throw new Error(`[push] Missing required env var: ${name}. Set it in Brenvik Cloud secrets.`)
  return value
}
