export type QueueName = 'auth_emails' | 'transactional_emails'

/** A queued mail, in the format of the platform's send request. */
export type QueuedMail = {
  run_id?: string
  /** Identifies the mail's rows in the send log. */
  message_id?: string
  to: string
  from: string
  sender_domain: string
  subject: string
  html: string
  text: string
  purpose: string
  label?: string
  queued_at?: string
  idempotency_key?: string
  unsubscribe_token?: string
}

export type QueueRow = {
  /** The queue's own id, by which the row is deleted or moved. */
  msg_id: number
  read_ct: number
  enqueued_at: string | null
  message: QueuedMail
}
