/*
 * Holds the queue processor's access to the database: the sending settings, the mail queues and
 * the log of outcomes. A run reads the settings, takes a batch, and looks up earlier failures and
 * sends in the log. Each mail then ends with a logged outcome and its removal or its move to the
 * dead-letter queue. Two ids are in play: `msg_id` names the queue entry, `message_id` the mail in
 * the log.
 */
import { supabaseAdmin } from '@/lib/backend/supabase-admin.server'
import type { QueueName, QueueRow } from './queued-mail'
import { redactText } from './redact-email'
import { logMailEvent } from './send-log.server'

// The processor's database queries. Their errors never end a run: a mail whose query failed returns to the
// queue after its timeout.

const DEFAULT_BATCH_SIZE = 10
const DEFAULT_SEND_DELAY_MS = 200
const DEFAULT_AUTH_TTL_MINUTES = 15
const DEFAULT_TRANSACTIONAL_TTL_MINUTES = 60
/**
 * Must stay above the 10 seconds that `sendMail` allows for one send, or a mail could be taken
 * again while it is being sent.
 */
const VISIBILITY_TIMEOUT_SECONDS = 30

export type SendState = Awaited<ReturnType<typeof readSendState>>

/**
 * Without a stored row, every setting takes its default. `??` keeps a stored 0, so a delay of 0
 * means no delay, not 200 ms. `pausedUntil` is in milliseconds, and 0 stands for no pause.
 */
export async function readSendState() {
  const { data } = await supabaseAdmin.from('email_send_state').select('*').eq('id', 1).maybeSingle()
  return {
    pausedUntil: data?.retry_after_until ? Date.parse(data.retry_after_until) : 0,
    batchSize: data?.batch_size ?? DEFAULT_BATCH_SIZE,
    sendDelay: data?.send_delay_ms ?? DEFAULT_SEND_DELAY_MS,
    ttlMinutes: {
      auth_emails: data?.auth_email_ttl_minutes ?? DEFAULT_AUTH_TTL_MINUTES,
      transactional_emails: data?.transactional_email_ttl_minutes ?? DEFAULT_TRANSACTIONAL_TTL_MINUTES,
    },
  }
}

/** Pauses sending: all runs that start within the next `seconds`, on any server, are skipped. */
export async function pauseSending(now: number, seconds: number) {
  // Updates the row that `readSendState` reads. The row must exist, as an update adds none.
  const { error } = await supabaseAdmin
    .from('email_send_state')
    .update({
      retry_after_until: new Date(now + seconds * 1000).toISOString(),
      updated_at: new Date(now).toISOString(),
    })
    .eq('id', 1)
  if (error) console.error('Failed to store the pause', { error: error.message })
}

export async function takeBatch(queue: QueueName, size: number): Promise<QueueRow[]> {
  const { data, error } = await supabaseAdmin.rpc('read_email_batch', {
    queue_name: queue,
    batch_size: size,
    vt: VISIBILITY_TIMEOUT_SECONDS,
  })
  if (error) console.error('Failed to read email batch', { queue, error: error.message })
  // After a failed call `data` is null, so the caller gets an empty batch.
  return (data ?? []) as QueueRow[]
}

/** Returns how often each of these mails has failed, by `message_id`. */
export async function countFailures(queue: QueueName, rows: QueueRow[]): Promise<Map<string, number>> {
  const failures = new Map<string, number>()
  // Drops rows without an id and repeated ids: a, null, a leaves just a.
  const ids = [...new Set(rows.flatMap((row) => messageIdOf(row) ?? []))]
  if (ids.length === 0) return failures
  const { data, error } = await supabaseAdmin
    .from('email_send_log')
    .select('message_id')
    .in('message_id', ids)
    .eq('status', 'failed')
  if (error) console.error('Failed to load failed-attempt counters', { queue, error: error.message })
  // Each log row is one failure: rows a, a, b give a 2 and b 1. A mail that never failed has no
  // entry in the map, so callers must read a missing one as 0.
  for (const { message_id } of data ?? []) failures.set(message_id!, (failures.get(message_id!) ?? 0) + 1)
  return failures
}

export function messageIdOf({ message }: QueueRow): string | null {
  // An empty string counts as no id, just like a value that isn't a string.
  return (typeof message.message_id === 'string' && message.message_id) || null
}

/**
 * Asks for a list of at most one row, so several "sent" entries for a mail still give true.
 */
export async function wasSent(messageId: string): Promise<boolean> {
  const { data } = await supabaseAdmin
    .from('email_send_log')
    .select('id')
    .match({ message_id: messageId, status: 'sent' })
    .limit(1)
  return Boolean(data?.length)
}

/**
 * An empty label falls back to the queue's name, like a missing one.
 */
export function logOutcome(
  queue: QueueName,
  row: QueueRow,
  status: 'sent' | 'failed' | 'dlq',
  error?: string,
) {
  return logMailEvent({
    message_id: messageIdOf(row),
    template_name: row.message.label || queue,
    recipient_email: row.message.to,
    status,
    error_message: error,
  })
}

/**
 * The function's `message_id` parameter takes the queue's `msg_id`, not the id from `messageIdOf`.
 */
export async function removeFromQueue(queue: QueueName, { msg_id }: QueueRow, complaint: string) {
  const { error } = await supabaseAdmin.rpc('delete_email', { queue_name: queue, message_id: msg_id })
  if (error) console.error(complaint, { queue, msg_id, error: error.message })
}

export async function moveToDlq(queue: QueueName, row: QueueRow, reason: string) {
  // Logged before the move, so that the reason is on record even if the move fails. The target's
  // name comes from the source: "auth_emails" goes to "auth_emails_dlq".
  await logOutcome(queue, row, 'dlq', reason)
  const { msg_id, message } = row
  const { error } = await supabaseAdmin.rpc('move_to_dlq', {
    source_queue: queue,
    dlq_name: `${queue}_dlq`,
    message_id: msg_id,
    payload: message,
  })
  if (error) {
    console.error('Failed to move message to DLQ', {
      queue,
      msg_id,
      reason: redactText(reason),
      error: error.message,
    })
  }
}
