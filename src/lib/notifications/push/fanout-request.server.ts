import { isSameSecret } from '@/lib/base/same-secret.server'
import { type FanoutTrace, serializeError } from './fanout-trace'

/** Shows in a trace which version of the handler has responded. */
const BUILD_TIMESTAMP = '2026-06-01T00:00:00Z-v3-normalize'

export function requireFanoutSecret(trace: FanoutTrace, { headers }: Request) {
  trace.step('fanout.secret.loaded', { envVarName: 'PUSH_FANOUT_SECRET', buildTimestamp: BUILD_TIMESTAMP })
  if (isSameSecret(unwrap(headers.get('x-fanout-secret')), unwrap(process.env.PUSH_FANOUT_SECRET)))
    return trace.startLog()
  trace.step('fanout.secret.invalid', { buildTimestamp: BUILD_TIMESTAMP })
  console.log('[push-fanout] fanout.secret.invalid')
  throw trace.stop(401, { ok: false, error: 'Unauthorized' })
}

/** Removes spaces and quotes around a secret, because people paste it into two consoles by hand. */
function unwrap(secret: string | null | undefined): string {
  const trimmed = secret?.trim() ?? ''
  return /^(["']).*\1$/s.test(trimmed) ? trimmed.slice(1, -1).trim() : trimmed
}

export async function readNotificationId(trace: FanoutTrace, request: Request): Promise<string> {
  const body: unknown = await request.json().catch((error) => {
    const exception = serializeError(error)
    trace.step('request.parse_failed', { exception })
    throw trace.stop(400, { ok: false, error: 'Bad JSON', exception })
  })
  const fields = (typeof body === 'object' && body !== null ? body : {}) as Record<string, unknown>
  trace.step('request.parsed', {
    bodyType: Array.isArray(body) ? 'array' : typeof body,
    bodyKeys: Object.keys(fields).slice(0, 20),
  })

  const id = fields.notification_id
  if (typeof id !== 'string' || id === '') {
    trace.step('request.notification_id_missing', { notificationIdType: typeof id })
    throw trace.stop(400, { ok: false, error: 'Missing notification_id' })
  }
  trace.debug.notificationId = id
  return id
}
