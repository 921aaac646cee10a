import { createHmac } from 'node:crypto'
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import { isSameSecret } from '@/lib/base/same-secret.server'
import { MINUTE } from '@/lib/base/time-units'
import { asRecord, type JsonRecord, pickText } from '../lenient-readers'

/** How old or how far in the future a signature may be, so that a recorded request can't be replayed later. */
const SIGNATURE_LIFETIME = 5 * MINUTE

/** Accepts the provider's `t=<seconds>,v1=<signature>`, which also signs the time, and a bare signature. */
export function verifySig(body: Uint8Array | string, header: string | null, secret: string | undefined) {
  if (!header || !secret) return false
  const [, seconds, timed] = /^t=(\d+),v1=(.+)$/.exec(header) ?? []
  if (seconds && Math.abs(Date.now() - Number(seconds) * 1000) > SIGNATURE_LIFETIME) return false
  const hmac = createHmac('sha256', secret).update(seconds ? `${seconds}.` : '')
  return isSameSecret(timed ?? header.replace(/^sha256=/, ''), hmac.update(body).digest('hex'))
}

/** Records a signed event and queues a job for each expansion that it names. It runs no sync itself. */
export async function receiveScrydexEvent(request: Request): Promise<Response> {
  const body = new Uint8Array(await request.arrayBuffer())
  const signature = request.headers.get('x-scrydex-signature') ?? request.headers.get('x-signature')
  if (!verifySig(body, signature, process.env.SCRYDEX_WEBHOOK_SECRET)) {
    return new Response('Invalid signature', { status: 401 })
  }
  const payload = parsePayload(new TextDecoder().decode(body))
  if (!payload) return new Response('Invalid JSON', { status: 400 })

  const expansionIds = findExpansionIds(payload)
  const { error } = await supabaseAdmin.rpc('record_scrydex_event', {
    _event_id: pickText(payload.id, payload.event_id) ?? undefined,
    _event_name: pickText(payload.event, payload.type, payload.name) ?? 'unknown',
    _expansion_ids: expansionIds,
    _payload: payload,
  })
  if (error) {
    console.error('[scrydex webhook] insert failed', error.message)
    return new Response('DB error', { status: 500 })
  }
  return Response.json({ ok: true, queued: expansionIds.length })
}

/** Returns null for invalid JSON. An empty body, or JSON that is not an object, is an empty event. */
function parsePayload(text: string): JsonRecord | null {
  try {
    return asRecord(JSON.parse(text || '{}'))
  } catch {
    return null
  }
}

/**
 * Returns the expansions that an event names. A list takes precedence over a single id, even if it is empty.
 */
function findExpansionIds(payload: JsonRecord): string[] {
  const data = asRecord(payload.data)
  const list = [data.expansion_ids, payload.expansion_ids].find((value) => Array.isArray(value))
  const ids: unknown[] = list ?? [data.expansion_id || payload.expansion_id || null]
  return ids.filter((id) => typeof id === 'string')
}
