import { createHmac } from 'node:crypto'
import { z } from 'zod'
import { isSameSecret } from '@/lib/base/same-secret.server'
import { MINUTE } from '@/lib/base/time-units'
import type { QueuedMail } from './queued-mail'

// The interface to the hosting platform's mail service: verifies its signed requests and sends mails through
// it.

const MAX_AGE = 5 * MINUTE
/** Timeout of a send (ms), well below the time for which a mail being sent is hidden from other runs. */
const SEND_TIME_LIMIT = 10_000

const optionalText = z
  .string()
  .nullish()
  .transform((text) => text ?? undefined)

const payloadSchema = z.object({
  version: z.unknown().optional(),
  run_id: optionalText,
  data: z.object({
    action_type: z.string(),
    email: z.string().min(1),
    url: optionalText,
    token: optionalText,
    old_email: optionalText,
    new_email: optionalText,
  }),
})

export type WebhookPayload = z.output<typeof payloadSchema>
export type WebhookRefusal =
  | 'missing_timestamp'
  | 'invalid_timestamp'
  | 'stale_timestamp'
  | 'invalid_signature'
  | 'invalid_json'
  | 'invalid_payload'

/**
 * Returns a request's payload, or the reason for rejecting it. Parses the body only after verifying its
 * signature.
 */
export async function verifyWebhook(
  request: Request,
  secret: string,
): Promise<WebhookPayload | WebhookRefusal> {
  const timestamp = request.headers.get('x-brenvik-timestamp')
  if (!timestamp) return 'missing_timestamp'
  if (!/^\d+$/.test(timestamp)) return 'invalid_timestamp'
  if (Math.abs(Date.now() - Number(timestamp) * 1000) > MAX_AGE) return 'stale_timestamp'
  const body = Buffer.from(await request.arrayBuffer())
  const signature = createHmac('sha256', secret).update(`${timestamp}.`).update(body).digest('hex')
  if (!isSameSecret(request.headers.get('x-brenvik-signature'), signature)) return 'invalid_signature'
  try {
    return payloadSchema.safeParse(JSON.parse(body.toString())).data ?? 'invalid_payload'
  } catch {
    return 'invalid_json'
  }
}

/**
 * Resolves when the service has accepted the mail. If it rejects the mail, throws an error with `status` and
 * `retryAfterSeconds`.
 */
export async function sendMail({ queued_at: _forTheQueue, ...mail }: QueuedMail) {
  const { BRENVIK_SEND_URL, BRENVIK_API_KEY } = process.env
  if (!BRENVIK_SEND_URL) throw new Error('BRENVIK_SEND_URL is not set')
  const answer = await fetch(BRENVIK_SEND_URL, {
    method: 'POST',
    headers: { authorization: `Bearer ${BRENVIK_API_KEY}`, 'content-type': 'application/json' },
    body: JSON.stringify(mail),
    signal: AbortSignal.timeout(SEND_TIME_LIMIT),
  })
  if (answer.ok) return answer.body?.cancel()
  throw Object.assign(new Error(`The mail service answered ${answer.status}: ${await answer.text()}`), {
    status: answer.status,
    retryAfterSeconds: readRetryAfter(answer.headers.get('retry-after') ?? ''),
  })
}

/** Returns the header's delay in seconds. The header contains seconds or a date. */
function readRetryAfter(header: string): number | null {
  const seconds = /^\d+$/.test(header) ? Number(header) : Math.ceil((Date.parse(header) - Date.now()) / 1000)
  return Number.isNaN(seconds) ? null : Math.max(0, seconds)
}
