import { setTimeout as sleep } from 'node:timers/promises'
import { messageOf } from '@/lib/base/message-of'
import { isSameSecret } from '@/lib/base/same-secret.server'
import { MINUTE } from '@/lib/base/time-units'
import {
  countFailures,
  logOutcome,
  messageIdOf,
  moveToDlq,
  pauseSending,
  readSendState,
  removeFromQueue,
  type SendState,
  takeBatch,
  wasSent,
} from './mail-queue.server'
import { sendMail } from './platform-mail.server'
import type { QueuedMail, QueueName, QueueRow } from './queued-mail'
import { redactText } from './redact-email'
import { refuse, refuseUnconfigured } from './refuse'

const QUEUES: QueueName[] = ['auth_emails', 'transactional_emails']
const MAX_RETRIES = 5
/** A batch ends after this time, since another run may take mails that are still unsent after 30 seconds. */
const BATCH_MS = 20_000
const DEFAULT_RETRY_AFTER_SECONDS = 60
const MAX_ERROR_LENGTH = 1000

export type MailTools = {
  now: () => number
  pause: (milliseconds: number) => Promise<unknown>
  send: (mail: QueuedMail) => Promise<unknown>
}

type Batch = MailTools & { queue: QueueName; state: SendState; failures: Map<string, number> }
/** Errors that end a run, because the service would accept no other mail either. */
type Stop = 'rate_limited' | 'forbidden'
type RunReport = { skipped: true; reason: 'rate_limited' } | { processed: number; stopped?: Stop }

/** Handles a scheduler's request to process the queues. The request must contain the service role's key. */
export async function handleMailProcessing(request: Request): Promise<Response> {
  const { BRENVIK_API_KEY, SUPABASE_SERVICE_ROLE_KEY } = process.env
  if (!BRENVIK_API_KEY || !SUPABASE_SERVICE_ROLE_KEY) {
    console.error('Missing required environment variables')
    return refuseUnconfigured()
  }
  const header = request.headers.get('authorization')
  if (!header?.startsWith('Bearer ')) return refuse(401, 'Unauthorized')
  if (!isSameSecret(header.slice('Bearer '.length).trim(), SUPABASE_SERVICE_ROLE_KEY))
    return refuse(403, 'Forbidden')
  return Response.json(await processQueues({ now: Date.now, pause: sleep, send: sendMail }))
}

/** Sends one batch of each queue, one mail after the other. */
export async function processQueues(tools: MailTools): Promise<RunReport> {
  const state = await readSendState()
  if (state.pausedUntil > tools.now()) return { skipped: true, reason: 'rate_limited' }

  let processed = 0
  for (const queue of QUEUES) {
    const rows = await takeBatch(queue, state.batchSize)
    const batch = { ...tools, queue, state, failures: await countFailures(queue, rows) }
    const end = tools.now() + BATCH_MS
    for (const row of rows) {
      if (tools.now() > end) break
      if (await sortOut(batch, row)) continue
      const outcome = await attempt(batch, row)
      if (outcome === 'sent') processed++
      else if (outcome !== 'failed') return { processed, stopped: outcome }
      if (row !== rows.at(-1)) await tools.pause(state.sendDelay)
    }
  }
  return { processed }
}

/**
 * Removes a mail that is too old, has failed too often or was sent already. Returns whether the mail was
 * removed.
 */
async function sortOut(batch: Batch, row: QueueRow): Promise<boolean> {
  const { queue, state, now } = batch
  const { msg_id } = row
  const queued_at = row.message.queued_at ?? row.enqueued_at
  const ttl_minutes = state.ttlMinutes[queue]
  if (now() - Date.parse(queued_at ?? '') > ttl_minutes * MINUTE) {
    console.warn('Email expired (TTL exceeded)', { queue, msg_id, queued_at, ttl_minutes })
    await moveToDlq(queue, row, `TTL exceeded (${ttl_minutes} minutes)`)
    return true
  }

  const failed = failedAttempts(batch, row)
  if (failed >= MAX_RETRIES) {
    await moveToDlq(queue, row, `Max retries (${MAX_RETRIES}) exceeded (attempted ${failed} times)`)
    return true
  }

  const message_id = messageIdOf(row)
  if (message_id && (await wasSent(message_id))) {
    console.warn('Skipping duplicate send (already sent)', { queue, msg_id, message_id })
    await removeFromQueue(queue, row, 'Failed to delete duplicate message from queue')
    return true
  }
  return false
}

/**
 * Returns how often sending a mail has failed. A mail without an id has no rows in the log, so the number of
 * times that it was read from the queue is used instead.
 */
function failedAttempts({ failures }: Batch, row: QueueRow): number {
  const id = messageIdOf(row)
  return id ? (failures.get(id) ?? 0) : row.read_ct
}

async function attempt(batch: Batch, row: QueueRow): Promise<'sent' | 'failed' | Stop> {
  try {
    await batch.send(row.message)
  } catch (error) {
    return noteFailure(batch, row, error)
  }
  await logOutcome(batch.queue, row, 'sent')
  await removeFromQueue(batch.queue, row, 'Failed to delete sent message from queue')
  return 'sent'
}

async function noteFailure(batch: Batch, row: QueueRow, error: unknown): Promise<'failed' | Stop> {
  const { queue } = batch
  const { msg_id, read_ct } = row
  const text = messageOf(error).slice(0, MAX_ERROR_LENGTH)
  const failed_attempts = failedAttempts(batch, row)
  console.error('Email send failed', { queue, msg_id, read_ct, failed_attempts, error: redactText(text) })

  if (hasStatus(error, 403) && !hasStatus(error, 429)) {
    await moveToDlq(queue, row, text)
    return 'forbidden'
  }
  await logOutcome(queue, row, 'failed', text)
  if (hasStatus(error, 429)) {
    const { retryAfterSeconds } = error as { retryAfterSeconds?: number | null }
    await pauseSending(batch.now(), retryAfterSeconds ?? DEFAULT_RETRY_AFTER_SECONDS)
    return 'rate_limited'
  }
  const id = messageIdOf(row)
  if (id) batch.failures.set(id, failed_attempts + 1)
  return 'failed'
}

/** Whether an error has this status. Errors without a `status` may contain the number in their message. */
function hasStatus(error: unknown, status: number): boolean {
  if (typeof error === 'object' && error !== null && 'status' in error) return error.status === status
  return error instanceof Error && error.message.includes(String(status))
}
