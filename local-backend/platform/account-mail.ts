import { createHmac, randomUUID } from 'node:crypto'
import type { Backend } from '../backend.ts'
import { HttpError } from '../http/responses.ts'
import { keepMail } from './outbox.ts'

/** A mail that sign-in asks the hosting platform to send. */
export interface AccountMail {
  action_type: 'signup' | 'recovery'
  email: string
  url: string
}

const PLAIN_MAILS = {
  signup: {
    subject: 'Confirm your email for Holvane',
    text: 'Welcome to Holvane! Open this link to confirm your email address:',
  },
  recovery: {
    subject: 'Reset your Holvane password',
    text: 'Open this link to set a new password. It works once and expires after an hour:',
  },
}

/** Passes an account mail to the app's webhook. Without one, a plain mail goes to the outbox. */
export async function sendAccountMail(mail: AccountMail, { database, settings }: Backend) {
  if (!settings.authMailWebhook) {
    const { subject, text } = PLAIN_MAILS[mail.action_type]
    const body = `${text}\n\n${mail.url}\n`
    return keepMail(database, { from: 'Holvane <noreply@holvane.test>', to: mail.email, subject, text: body })
  }
  const body = JSON.stringify({ version: '1', run_id: randomUUID(), data: mail })
  const answer = await fetch(settings.authMailWebhook, {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...signWebhook(body, settings.platformKey) },
    body,
    signal: AbortSignal.timeout(10_000),
  }).catch((error: Error) => error)
  if (!(answer instanceof Response && answer.ok)) {
    const reason = answer instanceof Response ? `status ${answer.status}` : answer.message
    console.error(`[platform] The webhook for account mails did not take a mail: ${reason}`)
    throw new HttpError(500, { code: 'unexpected_failure', message: 'Error sending email' })
  }
}

/**
 * Signs a webhook. The receiver computes the HMAC-SHA256 of "<timestamp>.<body>" with the shared key, in
 * hex, and refuses a timestamp (seconds since 1970) that is more than five minutes off.
 */
export function signWebhook(body: string, key: string, now = Date.now()): Record<string, string> {
  const timestamp = String(Math.floor(now / 1000))
  return {
    'x-brenvik-timestamp': timestamp,
    'x-brenvik-signature': createHmac('sha256', key).update(`${timestamp}.${body}`).digest('hex'),
  }
}
